namespace Varnhold.Skerrywar;

public enum NotchBehaviour
{
    /// <summary>Both sides keep as far from the edge as the side with the notch.</summary>
    Mirrored = 0,
    NotchSideOnly = 1,
    Ignore = 2,
}

/// <summary>Fits a canvas to the device: how large it draws, and how far it keeps from the edges of the screen.</summary>
public sealed class PlatformCanvasScaler : Component, IGameSetup
{
    static readonly Vector2 layout = new(2160, 1080);

    /// <summary>Holds all that must not be hidden by a notch or a round corner.</summary>
    public RectTransform? safeZoneScaler;

    /// <summary>How much larger phones draw the interface.</summary>
    public float phoneScale = 1;

    /// <summary>Width of the layout on tall screens. A narrow one is drawn larger.</summary>
    public float tallWidth = layout.X;

    /// <summary>How the interface keeps away from the notch of a phone that is held with its head to the left, and to the right.</summary>
    public NotchBehaviour iosNotchBehaviourLeft, iosNotchBehaviourRight;

    /// <summary>Whether the interface keeps away from the bar along the lower edge.</summary>
    public bool offsetForIOSHomeBar = true;

    float safeAreaScale = 1;
    UserSettings.PcScaleMode currentPcScaleMode;

    public void OnGameAwake()
    {
        Apply();
        UserSettings.onUpdated += OnUserSettingsChanged;
        MobileScreenDetector.screenChanged += OnSafeAreaChanged;
    }

    protected override void OnDestroy()
    {
        UserSettings.onUpdated -= OnUserSettingsChanged;
        MobileScreenDetector.screenChanged -= OnSafeAreaChanged;
    }

    protected override void OnCreate() => FitSafeZone();

    /// <summary>The window may have changed its shape while the canvas was off.</summary>
    protected override void OnEnable() => OnRectChanged();

    protected override void OnRectChanged()
    {
        if (Object.Get<CanvasScaler>() is { Mode: CanvasScaling.Expand } scaler && !scaler.ReferenceSize.Near(ReferenceSize))
            scaler.ReferenceSize = ReferenceSize;
        FitSafeZone();
    }

    Vector2 ReferenceSize =>
        (TallPlace.isNeeded ? layout with { X = tallWidth } : layout) / (PlatformInfo.IsPlatform(EPlatform.Phone) ? phoneScale : 1);

    public void Apply()
    {
        var scaler = Object.GetOrAdd<CanvasScaler>();
        var isHandheld = PlatformInfo.IsPlatform(EPlatform.SwitchHandheld);
        scaler.Mode = isHandheld ? CanvasScaling.ConstantPixelSize : CanvasScaling.Expand;
        if (!isHandheld) scaler.ReferenceSize = ReferenceSize;
        if (!PlatformInfo.IsPlatform(EPlatform.Phone | EPlatform.Tablet)) SetSafeAreaScale(Profile.settings.displaySafeArea);
        OnSafeAreaChanged(MobileScreenDetector.SafeAreaInsets, MobileScreenDetector.headIsLeft);
    }

    /// <summary>Leaves an even border free, as wide as the player wishes.</summary>
    public void SetSafeAreaScale(float scale)
    {
        if (PlatformInfo.IsPlatform(EPlatform.SwitchHandheld)) scale = 1;
        if (scale == safeAreaScale) return;
        safeAreaScale = scale;
        OnSafeAreaChanged(MobileScreenDetector.SafeAreaInsets, MobileScreenDetector.headIsLeft);
    }

    /// <summary>Called when the device says what of its screen is hidden, or when it has been turned.</summary>
    public void OnSafeAreaChanged(Vector4 insets, bool? headIsLeft)
    {
        if (PlatformInfo.IsPlatform(EPlatform.IOSPhone)) insets = WithoutNeedlessInsets(insets, headIsLeft);
        insets = Vector4.Max(insets, new((1 - safeAreaScale) / 2));
        SetSafeAreaInsets(insets.X, insets.Y, insets.Z, insets.W);
    }

    internal Vector4 WithoutNeedlessInsets(Vector4 insets, bool? headIsLeft)
    {
        var behaviour = headIsLeft switch { true => iosNotchBehaviourLeft, false => iosNotchBehaviourRight, _ => NotchBehaviour.Mirrored };
        if (behaviour == NotchBehaviour.Ignore) insets.X = insets.Y = 0;
        if (behaviour == NotchBehaviour.NotchSideOnly)
        {
            if (headIsLeft == true) insets.Y = 0;
            else insets.X = 0;
        }
        if (!offsetForIOSHomeBar) insets.W = 0;
        return insets;
    }

    public void SetSafeAreaInsets(float left, float right, float top, float bottom)
    {
        if (safeZoneScaler is null) return;
        (safeZoneScaler.AnchorMin, safeZoneScaler.AnchorMax) = (new(left, bottom), new(1 - right, 1 - top));
        FitSafeZone();
        safeZoneScaler.Object.RebuildLayoutsNow();
    }

    /// <summary>Draws smaller where the borders leave less room than the menus were made for.</summary>
    void FitSafeZone()
    {
        if (safeZoneScaler is null) return;
        var room = ((RectTransform)Transform).Size * (safeZoneScaler.AnchorMax - safeZoneScaler.AnchorMin);
        var share = room / ReferenceSize;
        var scale = Math.Min(1, Math.Min(share.X, share.Y));
        safeZoneScaler.SizeDelta = room * (1 / scale - 1);
        safeZoneScaler.LocalScale = new(safeZoneScaler.LocalScale.X < 0 ? -scale : scale, scale, 1);    // a mirrored zone stays so
    }

    void OnUserSettingsChanged(UserSettings settings)
    {
        if (!PlatformInfo.IsPlatform(EPlatform.PC)) return;
        SetSafeAreaScale(settings.displaySafeArea);
        if (settings.pcScaleMode == currentPcScaleMode) return;
        currentPcScaleMode = settings.pcScaleMode;
        Apply();
    }
}

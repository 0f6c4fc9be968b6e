namespace Varnhold.Skerrywar.UI;

public enum TipState { Disappear = 0, BeginAnima = 1, Stay = 2, CloseAnima = 3 }

/// <summary>Shows one short line that slides in, stays for a moment and goes. Others that come meanwhile are left out.</summary>
public sealed class TipManager : Singleton<TipManager>, IGameSetup
{
    /// <summary>Game seconds after which a tip has come in, and after which it goes.</summary>
    const float sliding = 0.2f, staying = 1.2f;

    /// <summary>Real seconds after which code that waits for a tip goes on.</summary>
    const float waiting = 1.4f;

    const float height = 60, side = 60;

    SceneObject panel = null!;
    Label label = null!;
    RectTransform startPoint = null!, endPoint = null!;
    TipState state;
    float stateTime;

    public static SceneObject Build()
    {
        var manager = new TipManager
        {
            label = Lettering.Name(Words.Plain(""), Lettering.text, Palette.paper),
            startPoint = Middle(120), endPoint = Middle(184),
        };
        manager.label.BestFit = false;
        var image = new SceneObject("Image", Middle(184))
        {
            Panels.Badge(),
            new SceneObject("Text", Place.All()) { manager.label },
        };
        manager.panel = image;
        return new("Tips", Place.All())
        {
            manager,
            new SceneObject("Container", Place.All())
            {
                image, new SceneObject("StartObj", manager.startPoint), new SceneObject("FinalObj", manager.endPoint),
            },
        };

        static RectTransform Middle(float top) => new()
        {
            AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), AnchoredPosition = new(0, -top), SizeDelta = new(height),
        };
    }

    public void OnGameAwake()
    {
        LoginHub.ShowTipText = ShowTipThen;
        panel.Active = false;
    }

    protected override void OnDestroy()
    {
        if (LoginHub.ShowTipText?.Target == this) LoginHub.ShowTipText = null;
    }

    /// <param name="text">The tip, in the player's language.</param>
    public void ShowTip(string text)
    {
        if (state != TipState.Disappear) return;
        state = TipState.BeginAnima;
        Object.SiblingIndex = int.MaxValue;    // over the messages that are open
        label.words = Words.Plain(text);
        panel.Active = true;
        panel.Transform.Position = startPoint.Position;
        ((RectTransform)panel.Transform).SizeDelta = new(label.PreferredWidth + side, height);
    }

    public void ShowTipThen(string text, Action? onDone = null)
    {
        StartRoutine(Run());

        IEnumerator Run()
        {
            ShowTip(text);
            for (var time = Time.RealDelta; time < waiting; time += Time.RealDelta) yield return null;
            onDone?.Invoke();
        }
    }

    protected override void OnUpdate()
    {
        switch (state)
        {
            case TipState.BeginAnima:
                stateTime += Time.RealDelta;
                panel.Transform.Position = Maths.Lerp(startPoint.Position, endPoint.Position, stateTime / sliding);
                if (stateTime > sliding) state = TipState.Stay;
                break;
            case TipState.Stay:
                stateTime += Time.RealDelta;
                if (stateTime > staying) state = TipState.CloseAnima;
                break;
            case TipState.CloseAnima:
                panel.Active = false;
                (state, stateTime) = (TipState.Disappear, 0);
                break;
        }
    }
}

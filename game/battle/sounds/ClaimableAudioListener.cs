namespace Varnhold.Skerrywar;

/// <summary>
/// The game's ears. They outlive the scenes and look where the camera looks that shows the game, from as far away as its picture is wide:
/// who comes nearer hears steps and words, and from far away there is more of the sea.
/// </summary>
[Order(AfterTheCameraHasMoved)]
public sealed class ClaimableAudioListener : Component
{
    const int AfterTheCameraHasMoved = 800;

    /// <summary>Those who want the ears. The last one has them.</summary>
    static readonly List<Component> claimants = [];

    /// <summary>Has the ears before all others, as long as it lives.</summary>
    static Component? priorityClaimant;

    public static void Claim(Component claimant, bool priority)
    {
        if (claimant.IsAlive() && !claimants.Contains(claimant)) claimants.Add(claimant);
        if (priority) priorityClaimant = claimant;
    }

    public static void Release(Component claimant)
    {
        claimants.Remove(claimant);
        if (priorityClaimant == claimant) priorityClaimant = null;
    }

    protected override void OnLateUpdate()
    {
        claimants.RemoveAll(static c => c.IsDestroyed);
        var holder = priorityClaimant.Alive() ?? (claimants.Count > 0 ? claimants[^1] : null);
        if (holder is null) return;
        Transform.SetPose(holder.Transform.Position, holder.Transform.Rotation);
        if (holder is ICameraRig { HasPicture: true } rig) Transform.Position -= Transform.Forward * rig.GetViewWidth();
    }
}

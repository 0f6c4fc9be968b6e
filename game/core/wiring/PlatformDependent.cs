namespace Varnhold.Skerrywar;

/// <summary>Lets its object be there on some kinds of devices only, such as a way out on those that have no other.</summary>
public sealed class PlatformDependent : Component, IGameSetup
{
    public EPlatform targetPlatform;

    protected override void OnCreate() => Apply();

    public void OnGameAwake() => Apply();

    /// <summary>The kind of device is the same for the whole run, so nobody has to listen for another one.</summary>
    public void Apply() => Object.Active = PlatformInfo.IsPlatform(targetPlatform);
}

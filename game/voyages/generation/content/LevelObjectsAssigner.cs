namespace Varnhold.Skerrywar.Chapter.CampaignAc3;

/// <summary>Gives levels several things at once.</summary>
public sealed class LevelObjectsAssigner : LevelAssigner
{
    [NotCloned] public object[] objectReferences = [];

    protected override void OnCreate()
    {
        foreach (var thing in objectReferences) LevelObjectRegistry.Register(thing);
    }

    protected override IEnumerable<string> Assign() => objectReferences.Select(LevelObjectRegistry.NameOf);
}

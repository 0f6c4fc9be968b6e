namespace Varnhold.Skerrywar.Chapter.CampaignAc3;

/// <summary>Gives levels a thing, which they know by its name.</summary>
public sealed class LevelObjectAssigner : LevelAssigner
{
    [NotCloned] public object objectReference = null!;

    protected override void OnCreate() => LevelObjectRegistry.Register(objectReference);

    protected override IEnumerable<string> Assign() => [LevelObjectRegistry.NameOf(objectReference)];
}

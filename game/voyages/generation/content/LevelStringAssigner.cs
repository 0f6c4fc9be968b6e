namespace Varnhold.Skerrywar.Chapter.CampaignAc3;

/// <summary>Gives levels the name of something that is looked up elsewhere, such as a piece of music.</summary>
public sealed class LevelStringAssigner : LevelAssigner
{
    public string toAssign = "";

    protected override IEnumerable<string> Assign() => [toAssign];
}

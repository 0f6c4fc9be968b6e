namespace Varnhold.Skerrywar.Chapter;

/// <summary>Decides how the raids of a generated campaign grow from level to level.</summary>
public sealed class RaidGenerator : CampaignComponent, ICampaignCreator
{
    public IEnumerable<object?> OnCampaigCreation(Campaign campaign, CampaignGraph graph)
    {
        if (campaign.save.prefs.difficulty >= CampaignDifficulty.NormalMode) yield break;
        Chance.Main.Seed(campaign.NextRandomInt());
        var settings = campaign.difficultySettings;
        foreach (var (level, node) in campaign.save.levelStates.Zip(graph.nodes))
        {
            var (difficulty, extra) = (node.relativeDifficulty, node.content is LevelContent.Eldorado or LevelContent.Checkpoint ? 1 : 0);
            level.relativeDifficulty = (byte)MathF.Round(byte.MaxValue * difficulty);
            level.wavesCount = (byte)(Value(settings.waves) + extra);
            level.bountyPerWave = (short)Value(settings.bounty);
            node.enemyTypeCount = Value(settings.enemyTypes) + extra;
            var spacing = settings.waveSpacing.Range(level.stepsFromStart, level.stepsFromEnd, CampaignSave.LevelFraction(level));
            (level.minWaveSpacing, level.maxWaveSpacing) = ((byte)MathF.Round(spacing.X), (byte)MathF.Round(spacing.Y));
            yield return null;

            int Value(CampaignCurve curve) => (int)MathF.Round(
                curve.Value(level.stepsFromStart, level.stepsFromEnd, CampaignSave.LevelFraction(level), difficulty));
        }
    }
}

using Tests.Engine.Sound;
using Varnhold.Skerrywar;

namespace Tests.Game;

public sealed class SquadSoundTests : SoundTest
{
    [Fact]
    public void Swords_spears_and_bows_answer_in_their_own_way()
    {
        Sounds.Load();
        SoldierKind[] kinds = [SoldierKind.swordsman, SoldierKind.spearman, SoldierKind.archer];
        var answers = kinds.Select(static kind => Squads.English(kind).template)
            .SelectMany(static t => new[] { t.moveSound, t.swapSound }).ToArray();
        Assert.All(answers, static sound => Assert.True(sound.IsSet, sound.name));
        Assert.Distinct(answers.Select(static sound => sound.name));
    }
}

using Engine;
using Varnhold.Skerrywar;

namespace Bench.Battles;

/// <summary>
/// How loud each group of sounds is in a battle, in LUFS, while nobody is ashore, a few are and many are, and for how much of that time
/// there is no music to be heard.
/// </summary>
/// <example>dotnet run -c Release --project bench -- loudness [level] [scale]</example>
static class LoudnessReport
{
    const double frame = 1 / 30.0;

    /// <summary>Seconds of a battle that tell enough.</summary>
    const double longest = 120;

    /// <summary>How the names of all sounds begin that are heard in a battle.</summary>
    static readonly string[] ofBattles =
    [
        "Sfx/", "Spear/", "Stun/", "Longship/", "Amb/", "UI/InGame", "Mus/Ashore", "Mus/While", "Mus/Relief", "Mus/Horn", "Mus/StartWave",
        "Mus/LastWave", "Mus/Viking",
    ];

    /// <summary>The ear takes about so many seconds for one moment.</summary>
    const double moment = 0.4;

    /// <summary>Raiders ashore from which on it is a real fight, and how far below everything else music is lost, in decibels.</summary>
    const int many = 5, lost = 15;

    static readonly string[] groups = ["Music", "Horns", "Effects", "Interface", "Ambience", "Night"];

    /// <summary>What one group has played in the present moment.</summary>
    sealed class Group
    {
        readonly float[] left = new float[(int)(moment * SoundSample.Rate)], right = new float[(int)(moment * SoundSample.Rate)];

        public void Add(MixBlock part, int from)
        {
            for (var i = 0; i < MixBlock.Frames && from + i < left.Length; i++)
            {
                left[from + i] += part.Left[i];
                right[from + i] += part.Right[i];
            }
        }

        public double Take()
        {
            var power = Loudness.MeanPower(left, right);
            Array.Clear(left);
            Array.Clear(right);
            return power;
        }
    }

    public static void Write(int level, float scale)
    {
        Raid.bountyScale = scale;
        Sounds.Load();
        foreach (var sound in Sounds.Book.Events.Where(static sound => ofBattles.Any(sound.Name.StartsWith)))
            for (var take = 0; take < sound.Takes; take++) sound.Render(take);
        BattlesReport.Start(level - 1, seed: 0);
        var playing = groups.ToDictionary(static name => name, static _ => new Group());
        var heard = new List<(int Ashore, double[] Powers)>();
        var position = 0;
        var manager = IslandGameplayManager.Instance;
        var island = manager.currentIsland.Target!;
        Mixer.HeardApart = (bus, part) =>
        {
            if (playing.TryGetValue(bus.Name, out var group)) group.Add(part, position);
        };
        Mixer.Heard = block =>
        {
            position += block.Length / 2;
            if (position < moment * SoundSample.Rate) return;
            position = 0;
            heard.Add((island.enemyFaction.agents.Count(static raider => raider.navPos.hasIsland),
                [.. groups.Select(name => playing[name].Take())]));
        };
        var (commander, start) = (new Commander(island), Time.Now);
        while (!manager.endOfLevel.resultReported && Time.Now < start + longest)
        {
            commander.Lead();
            GameLoop.Frame(frame);
        }
        (Mixer.Heard, Mixer.HeardApart) = (null, null);
        var heads = groups.Select(static name => $"{name,11}");
        Console.WriteLine($"{"raiders ashore",-16}{"seconds",9}{string.Concat(heads)}{"music lost",12}");
        Tell("none", static ashore => ashore == 0);
        Tell($"up to {many - 1}", static ashore => ashore is > 0 and < many);
        Tell("more", static ashore => ashore >= many);
        GameLoop.Reset();
        Screen.Close();

        void Tell(string name, Func<int, bool> belongs)
        {
            var moments = heard.FindAll(entry => belongs(entry.Ashore)).ConvertAll(static entry => entry.Powers);
            if (moments.Count == 0) return;
            var means = groups.Select((_, i) => Decibels(moments.Average(powers => powers[i])));
            var isLost = moments.Count(static powers => Decibels(powers[0] + powers[1]) < Decibels(powers.Skip(2).Sum()) - lost);
            Console.WriteLine($"{name,-16}{moments.Count * moment,9:0}{string.Concat(means.Select(static mean => $"{mean,11:0}"))}"
                + $"{isLost / (float)moments.Count,12:p0}");
        }
    }

    /// <summary>Loudness units, full scale being 0.</summary>
    static double Decibels(double power) => -0.691 + 10 * Math.Log10(power + 1e-10);
}

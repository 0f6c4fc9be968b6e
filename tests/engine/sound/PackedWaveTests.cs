namespace Tests.Engine.Sound;

public class PackedWaveTests
{
    /// <summary>What differs has to be far below what is heard.</summary>
    [Theory]
    [InlineData("hum", 50)]
    [InlineData("chirp", 30)]
    [InlineData("hiss", 20)]
    [InlineData("blow after silence", 20)]
    public void A_long_sound_stays_as_it_was(string kind, double decibels)
    {
        var chance = new Chance(5);
        var frames = Enumerable.Range(0, 5000).Select(i => (short)(30000 * kind switch
        {
            "hum" => Math.Sin(i * 0.02) * Math.Sin(i * 0.0007),
            "chirp" => Math.Sin(i * (0.4 + i * 0.00002)),
            "hiss" => chance.Float(-1, 1),
            _ => i < 2500 ? 0 : chance.Float(-1, 1) * Math.Exp((2500 - i) / 400.0),
        })).ToArray();
        var wave = new PackedWave(frames.Length);
        foreach (var part in frames.Chunk(960)) wave.Add(part);

        var heard = new short[frames.Length];
        wave.Read(0, heard);
        double Power(Func<int, double> of) => Enumerable.Range(0, frames.Length).Sum(i => of(i) * of(i));
        Assert.InRange(10 * Math.Log10(Power(i => frames[i]) / Power(i => frames[i] - heard[i])), decibels, 200);

        var middle = new short[300];
        wave.Read(1234, middle);
        Assert.Equal(heard[1234..1534], middle);
    }
}

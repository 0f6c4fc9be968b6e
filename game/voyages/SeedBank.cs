using System.Globalization;

namespace Varnhold.Skerrywar;

/// <summary>Seeds that have proved good, in a vault for each purpose.</summary>
public sealed class SeedBank : Component
{
    /// <summary>A stored seed.</summary>
    public sealed class Box
    {
        public readonly int seed;
        public readonly float score;

        public Box(int seed, float score)
        {
            (this.seed, this.score) = (seed, score);
            RefreshLabel();
        }

        public string text { get; private set; } = "";

        public void RefreshLabel() => text = string.Create(CultureInfo.InvariantCulture, $"Score: {score:F2}, Seed: {seed}");
    }

    /// <summary>The seeds for one purpose.</summary>
    public sealed class Vault(string key)
    {
        public readonly string key = key;
        public readonly List<Box> boxes = [];

        /// <summary>How many seeds whoever fills the vault should leave in it.</summary>
        public int maxSize = 12;
    }

    public readonly List<Vault> vaults = [];

    public Vault? FindVault(string key) => vaults.Find(vault => vault.key == key);

    /// <summary>One of the seeds for a purpose, or any number if there is none.</summary>
    public int PickSeed(string key) =>
        FindVault(key) is { boxes: { Count: > 0 } boxes } ? boxes[Chance.Main.Int(boxes.Count)].seed : Unproven();

    public int GetSeed(string key, int index) =>
        FindVault(key)?.boxes is { } boxes && index >= 0 && index < boxes.Count ? boxes[index].seed : Unproven();

    /// <summary>Stores a seed in the vault with this key, which need not be there yet.</summary>
    public void AddSeed(string key, int seed, float score)
    {
        if (FindVault(key) is not { } vault) vaults.Add(vault = new(key));
        vault.boxes.Add(new(seed, score));
    }

    public void RemoveSeed(string key, int seed)
    {
        if (FindVault(key)?.boxes is { } boxes && boxes.Find(box => box.seed == seed) is { } found) boxes.Remove(found);
    }

    static int Unproven() => Chance.Main.Int(int.MinValue, int.MaxValue);
}

/*
 * Tags each child that has a PsdGroup as an option, lets the bank choose one, then detaches and
 * destroys the others; children without a group stay.
 */
using ControlledRandomness;
using SpriteComposing;

namespace Varnhold.Skerrywar.HeroGeneration;

/// <summary>Keeps one of the objects that hang below it. The choice is stored under the "#word" of its own name.</summary>
public sealed class HeroPick : SeededComponent, MonoHero.IHeroSetup
{
    public bool HeroSetup(MonoHero figure, PropertyBank bank)
    {
        // "Hat #Head" gives the key "Head"; without a #word the whole name serves.
        var key = Variant(Name.Split(' ')) ?? Name;
        var options = ListPool<GenOption>.Get();
        foreach (var child in Object.Children)
        {
            if (child.Get<PsdGroup>() is not { } group) continue;
            var option = child.GetOrAdd<GenOption>();
            option.tags.Add(new(key, Variant(group.names) ?? Name));
            options.Add(option);
        }
        // If the bank returns null, the first option is kept, so one survives whenever there are
        // any.
        var chosen = options.Count == 0 ? null : bank.Choose(options, SeedRandom(figure.seed).Float()) ?? options[0];
        foreach (var option in options)
        {
            if (option == chosen) continue;
            option.Object.SetParent(null);
            option.Object.Destroy();
        }
        ListPool<GenOption>.Release(options);
        return true;
    }

    static string? Variant(IEnumerable<string> words) => words.FirstOrDefault(static word => word.StartsWith('#'))?[1..];
}

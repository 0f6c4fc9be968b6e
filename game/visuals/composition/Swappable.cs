using System.Globalization;
using SpriteComposing;

namespace ControlledRandomness;

/// <summary>A part of a figure that others may take the place of. What it is, and which ones fit, its name says.</summary>
/// <remarks>
/// The words of the name: first what it is ("helmet"), ".iron" the group within which parts replace each other, "#horned" its
/// variant, "$left" which of several slots it is, "placeholder" that it only keeps a place, "level:2-5" and "hair:red" what it goes with.
/// </remarks>
public sealed class Swappable : SeededComponent, IGenOption
{
    /// <summary>Whether a part that takes this place is scaled to its width, or to its height.</summary>
    public bool normX, normY;

    /// <summary>Whether a part must not be wider, or higher, than the area of this place.</summary>
    public bool fittedX, fittedY;

    /// <summary>Whether only parts from the same side of the middle fit here.</summary>
    public bool sameSideX, sameSideY;

    string[]? tokens;
    string? ownBaseName, ownGroup, ownVariant;
    bool knowsVariant;
    PropertyBank? ownBank;

    public PsdGroup? psdGroup => Get<PsdGroup>();

    public string[] nameTokens => tokens is { Length: > 0 } ? tokens : tokens = [.. PsdGroup.NamesOf(Object)];

    public string baseName
    {
        get => ownBaseName ??= nameTokens[0];
        set => ownBaseName = value;
    }

    public string qualifier => nameTokens.FirstOrDefault(static token => token.StartsWith('$'))?[1..] ?? "";

    /// <summary>The variant in the part's own name, or in that of the part it belongs to.</summary>
    public string? variantValue
    {
        get
        {
            if (!knowsVariant) ownVariant = VariantIn(nameTokens) ?? InheritedVariant();
            knowsVariant = true;
            return ownVariant;
        }
    }

    public string groupKey => ownGroup ??= baseName + nameTokens.FirstOrDefault(static token => token.Length > 1 && token[0] == '.');

    public bool isPlaceholder => nameTokens.Any(static token => token.Equals("placeholder", StringComparison.OrdinalIgnoreCase));

    /// <summary>The properties that other parts need to go together with this one.</summary>
    public PropertyBank bank => ownBank ??= ReadBank();

    IEnumerable<Tag> IGenOption.tags => ((IGenOption)bank).tags;
    IEnumerable<Range> IGenOption.ranges => ((IGenOption)bank).ranges;
    float IGenOption.probability => 1;

    static string? VariantIn(IEnumerable<string> tokens) =>
        tokens.FirstOrDefault(static token => token.Length > 1 && token[0] == '#')?[1..];

    string? InheritedVariant()
    {
        for (var above = Object.Parent; above is not null; above = above.Parent)
        {
            if (above.Get<Swappable>() is { } part) return part.variantValue;
            if (VariantIn(above.Name.Split(' ')) is { } variant) return variant;
        }
        return null;
    }

    PropertyBank ReadBank()
    {
        var read = new PropertyBank();
        foreach (var option in Object.Components.OfType<GenOption>()) read.Apply(option);
        foreach (var token in nameTokens)
        {
            if (token.IndexOf(':') is var colon && colon < 0) continue;
            var (key, rest) = (token[..colon], token[(colon + 1)..]);
            if (rest.IndexOf('-') is var dash && dash < 0) (ownBaseName, ownVariant, knowsVariant) = (key, rest, true);
            else read.AddRange(key, Whole(rest[..dash]), Whole(rest[(dash + 1)..]));
        }
        return read;

        static int Whole(string digits) => int.Parse(digits, NumberStyles.None, CultureInfo.InvariantCulture);
    }

    /// <summary>Whether another part may take this one's place.</summary>
    public bool CanReplace(Swappable candidate)
    {
        if (candidate.groupKey != groupKey || candidate.isPlaceholder) return false;
        if (fittedX && candidate.psdGroup!.rect.Width > psdGroup!.area.Width) return false;
        if (fittedY && candidate.psdGroup!.rect.Height > psdGroup!.area.Height) return false;
        var (here, there) = (Transform.LocalPosition, candidate.Transform.LocalPosition);
        return (!sameSideX || here.X < 0 == there.X < 0) && (!sameSideY || here.Y < 0 == there.Y < 0);
    }

    /// <summary>Puts another part in the place of this one, which is destroyed.</summary>
    public Swappable ReplaceWith(Swappable newPart)
    {
        ApplyPose(newPart, PoseFor(this, newPart));
        Object.SetParent(null);
        Object.Destroy();
        return newPart;
    }

    public static void SwapPlaces(Swappable a, Swappable b)
    {
        var (placeOfA, placeOfB) = (PoseFor(a, b), PoseFor(b, a));
        ApplyPose(a, placeOfB);
        ApplyPose(b, placeOfA);
    }

    readonly record struct Pose(SceneObject? parent, int index, Vector3 position, Quaternion rotation, Vector3 scale);

    static Pose PoseFor(Swappable old, Swappable newPart)
    {
        var place = old.Transform;
        var scale = place.LocalScale;
        if (old.psdGroup is { } was && newPart.psdGroup is { } comes)
        {
            if (old.normX) scale.X *= was.rect.Width / comes.rect.Width;
            if (old.normY) scale.Y *= was.rect.Height / comes.rect.Height;
        }
        return new(old.Object.Parent, old.Object.SiblingIndex, place.LocalPosition, place.LocalRotation, scale);
    }

    static void ApplyPose(Swappable part, Pose pose)
    {
        part.Object.SetParent(pose.parent, keepWorldPose: false);
        part.Object.SiblingIndex = pose.index;
        (part.Transform.LocalPosition, part.Transform.LocalRotation, part.Transform.LocalScale) =
            (pose.position, pose.rotation, pose.scale);
    }
}

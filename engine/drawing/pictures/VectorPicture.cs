using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Engine;

/// <summary>One SVG file, ready to be painted at any size.</summary>
/// <remarks>
/// What a sprite needs besides its picture stands in the root element: <c>data-pivot="0.5 0"</c> (fractions of the size),
/// <c>data-border="12"</c> or <c>"left bottom right top"</c> (widths that a nine-slice does not stretch),
/// <c>data-pixels-per-unit="200"</c>, and <c>data-mesh="tight"</c> for an outline that follows the shape.
/// Pictures that are laid over each other name their common point in place of the pivot, in their own coordinates:
/// <c>data-origin="128 128"</c>. With <c>data-layers="true"</c> each group of the drawing is a picture of its own, named
/// "file.group", so that one can be tinted without the others. <c>data-cut="15"</c> cuts each down to what it draws, with
/// that much room around it. <c>data-like="soldiers/hero-standard.svg"</c> takes everything from that picture but the
/// parts whose ids stand here, and the attributes of the root element.
/// </remarks>
sealed partial class VectorPicture
{
    const int MissingSize = 64;

    readonly SKPicture? picture;
    readonly SKRect viewBox;

    /// <param name="viewBox">The part of the drawing that is the picture.</param>
    VectorPicture(string name, SKPicture? picture, SKRect viewBox)
    {
        Name = name;
        this.picture = picture;
        this.viewBox = viewBox;
        (Width, Height) = ((int)MathF.Ceiling(viewBox.Width), (int)MathF.Ceiling(viewBox.Height));
    }

    public string Name { get; }

    /// <summary>Width of the picture in pixels, as the file says; a finer screen gets more of them.</summary>
    public int Width { get; }

    public int Height { get; }

    public Vector2 Pivot { get; private init; } = new(0.5f);

    public float PixelsPerUnit { get; private init; } = 100;

    public Border Border { get; private init; }

    public bool HasTightMesh { get; private init; }

    public bool IsMissing => picture is null;

    /// <summary>A checker that nobody overlooks, in place of a picture that is missing or broken.</summary>
    public static VectorPicture Missing(string name) => new(name, null, new(0, 0, MissingSize, MissingSize));

    /// <summary>All that the pictures of a file follow from.</summary>
    public static string OriginOf(string path)
    {
        var text = $"{path} {Content.Text(path)}";
        return LikeOther().Match(text) is { Success: true } like ? text + OriginOf($"{Pictures.Root}/{like.Groups[1]}") : text;
    }

    [GeneratedRegex("""\bdata-like=["'](.*?)["']""")]
    private static partial Regex LikeOther();

    /// <summary>The pictures of a file; the checker, with a line in the log, if it can't be used.</summary>
    public static VectorPicture[] Load(string path)
    {
        var name = Path.GetFileNameWithoutExtension(path);
        if (Content.Bytes(path) is not { } bytes) return [Missing(name)];
        try
        {
            var drawing = Parse(bytes);
            if ((string?)drawing.Attribute("data-like") is { } other) drawing = Like(other, drawing);
            return (string?)drawing.Attribute("data-layers") == "true"
                ? [.. LayersOf(drawing).Select(l => Read($"{name}.{l.Name}", l.Drawing))]
                : [Read(name, drawing)];
        }
        catch (Exception e) when (e is XmlException or FormatException or ArgumentException or InvalidOperationException)
        {
            Log.Error($"Can't draw {path}: {e.Message}");
            return [Missing(name)];
        }
    }

    static XElement Parse(byte[] bytes)
    {
        using var reader = XmlReader.Create(new MemoryStream(bytes), new() { DtdProcessing = DtdProcessing.Ignore });
        return XElement.Load(reader);
    }

    /// <param name="changes">Parts that take the places of those with the same ids.</param>
    static XElement Like(string other, XElement changes)
    {
        var drawing = Parse(Content.Bytes($"{Pictures.Root}/{other}")
            ?? throw new FormatException($"there is no {other} that it could be like"));
        foreach (var attribute in changes.Attributes().Where(static a => !a.IsNamespaceDeclaration))
            drawing.SetAttributeValue(attribute.Name, attribute.Value);
        foreach (var part in changes.Elements())
        {
            var id = (string?)part.Attribute("id");
            var old = drawing.Descendants().FirstOrDefault(e => (string?)e.Attribute("id") == id)
                ?? throw new FormatException($"{other} has no part \"{id}\"");
            old.ReplaceWith(part);
        }
        return drawing;
    }

    static IEnumerable<(string Name, XElement Drawing)> LayersOf(XElement drawing)
    {
        foreach (var layer in drawing.Elements().Where(IsGroup))
        {
            var alone = new XElement(drawing);
            alone.Elements().Where(e => IsGroup(e) && (string?)e.Attribute("id") != (string?)layer.Attribute("id")).Remove();
            yield return ((string?)layer.Attribute("id") ?? throw new FormatException("a layer has no id"), alone);
        }

        static bool IsGroup(XElement e) => e.Name.LocalName == "g";
    }

    static VectorPicture Read(string name, XElement drawing)
    {
        var picture = new SKSvg().FromSvg(drawing.ToString(SaveOptions.DisableFormatting));
        if (picture is null || picture.CullRect.IsEmpty) throw new FormatException("it draws nothing");
        var (whole, pivot) = (picture.CullRect, PivotOf(drawing));
        var part = Numbers(drawing, "data-cut") is [var room] ? DrawnPart(picture, (int)room) : whole;
        return new(name, picture, part)
        {
            Pivot = new((whole.Left + pivot.X * whole.Width - part.Left) / part.Width,
                (part.Bottom - whole.Bottom + pivot.Y * whole.Height) / part.Height),
            PixelsPerUnit = Numbers(drawing, "data-pixels-per-unit") is [var pixels] ? pixels : 100,
            Border = Numbers(drawing, "data-border") switch
            {
                [var all] => Border.All(all),
                [var left, var bottom, var right, var top] => new(left, bottom, right, top),
                _ => default,
            },
            HasTightMesh = (string?)drawing.Attribute("data-mesh") == "tight",
        };
    }

    /// <summary>The part of a drawing that is not empty, with some room around it.</summary>
    static SKRect DrawnPart(SKPicture picture, int room)
    {
        var whole = picture.CullRect;
        int width = (int)MathF.Ceiling(whole.Width), height = (int)MathF.Ceiling(whole.Height);
        using var painted = PaintedPicture.Paint(width, height, 1, canvas =>
        {
            canvas.Translate(-whole.Left, -whole.Top);
            canvas.DrawPicture(picture);
        });
        var pixels = MemoryMarshal.Cast<byte, Colour32>(painted.GetPixelSpan());
        int left = width, top = height, right = 0, bottom = 0;
        for (var i = 0; i < pixels.Length; i++)
        {
            if (pixels[i].A == 0) continue;
            var (y, x) = Math.DivRem(i, width);
            (left, right) = (Math.Min(left, x), Math.Max(right, x + 1));
            (top, bottom) = (Math.Min(top, y), Math.Max(bottom, y + 1));
        }
        if (left >= right) return whole;
        var part = new SKRect(whole.Left + left - room, whole.Top + top - room, whole.Left + right + room, whole.Top + bottom + room);
        part.Intersect(whole);
        return part;
    }

    static Vector2 PivotOf(XElement drawing)
    {
        if (Numbers(drawing, "data-pivot") is [var x, var y]) return new(x, y);
        if (Numbers(drawing, "data-origin") is not [var originX, var originY]) return new(0.5f);
        if (Numbers(drawing, "viewBox") is not [var left, var top, var width, var height])
            throw new FormatException("an origin needs a viewBox");
        return new((originX - left) / width, 1 - (originY - top) / height);
    }

    static float[] Numbers(XElement drawing, string attribute) => (string?)drawing.Attribute(attribute) is { } text
        ? Array.ConvertAll(text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries), n => float.Parse(n, CultureInfo.InvariantCulture))
        : [];

    /// <summary>Fills the rectangle from (0, 0) to the picture's size.</summary>
    public void Paint(SKCanvas canvas)
    {
        if (picture is null) PaintChecker(canvas);
        else
        {
            canvas.Scale(Width / viewBox.Width, Height / viewBox.Height);
            canvas.Translate(-viewBox.Left, -viewBox.Top);
            canvas.DrawPicture(picture);
        }
    }

    static void PaintChecker(SKCanvas canvas)
    {
        const int field = MissingSize / 4;
        canvas.Clear(SKColors.Black);
        using var paint = new SKPaint { Color = SKColors.Magenta };
        for (var i = 0; i < 16; i += 2) canvas.DrawRect((i + i / 4 % 2) % 4 * field, i / 4 * field, field, field, paint);
    }
}

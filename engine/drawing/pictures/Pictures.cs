using System.Collections.Concurrent;

namespace Engine;

/// <summary>The game's drawn pictures: every SVG file below <c>content/pictures</c>, found by its plain name.</summary>
/// <remarks>
/// The pictures of a folder are painted together, when the first of them is asked for, as fine as the screen needs them.
/// Where that would hold up a frame, ask for the folder from another thread before.
/// </remarks>
public static class Pictures
{
    internal const string Root = "pictures";

    /// <summary>On this screen a picture is shown at the size its file says; a larger one needs more pixels for it.</summary>
    static readonly Vector2 plainScreen = new(2160, 1080);
    const int FinestGrain = 4;

    /// <summary>What the screens of most players need: with it, pictures are fine enough for 3840 × 2160 pixels.</summary>
    const int CommonGrain = 2;

    static readonly ConcurrentDictionary<string, Lazy<Atlas>> atlases = new(StringComparer.Ordinal);
    static readonly ConcurrentDictionary<string, Sprite> sprites = new(StringComparer.Ordinal);
    /// <summary>The atlases that are painted at the present grain. Its lock guards both.</summary>
    static readonly List<Atlas> painted = [];

    /// <summary>Folders whose pictures are only seen in the world, and the least width of it that is seen at once, in units.</summary>
    static (string[] Folders, float Width) worldly = ([], 1);

    /// <summary>Folders with pictures that are seen larger than their files say.</summary>
    static string[] large = [];

    static ILookup<string, string>? files;
    static string? contentFolder;
    static int grain = 1;

    static Pictures() => Screen.SizeChanged += FitScreen;

    /// <summary>The SVG files by folder.</summary>
    static ILookup<string, string> FilesByFolder => files ??= Content.Files(Root, ".svg").ToLookup(FolderOf, StringComparer.Ordinal);

    /// <summary>The picture of this name; a checker, with a line in the log, if there is none.</summary>
    public static Sprite Named(string name)
    {
        if (sprites.TryGetValue(name, out var known)) return known;
        if (Find(name) is { } file)
        {
            In(FolderOf(file));
            if (sprites.TryGetValue(name, out var loaded)) return loaded;
        }
        Log.Error($"There is no picture {Root}/**/{name}.svg");
        return sprites[name] = new(PaintedPicture.Paint(VectorPicture.Missing(name), 1)) { Name = name };
    }

    /// <summary>Whether a file of several pictures has this one.</summary>
    public static bool Has(string file, string layer)
    {
        if (Find(file) is { } path) In(FolderOf(path));
        return sprites.ContainsKey($"{file}.{layer}");
    }

    /// <summary>The sheets that are painted so far.</summary>
    internal static IEnumerable<Texture> Sheets =>
        from atlas in atlases.Values where atlas.IsValueCreated from sheet in atlas.Value.Sheets select sheet;

    /// <summary>All pictures of a folder, such as the frames of an animation.</summary>
    public static Atlas In(string folder) => atlases.GetOrAdd(folder, static name => new(() => Paint(name))).Value;

    static Atlas Paint(string folder)
    {
        FitScreen();
        if (!FilesByFolder.Contains(folder)) Log.Error($"There are no pictures in {Root}/{folder}");
        var own = grain;
        var atlas = new Atlas(folder, FilesByFolder[folder], own);
        lock (painted)
        {
            if (own != grain) atlas.Draw(grain);    // the screen has grown meanwhile
            painted.Add(atlas);
            FitSheets();
        }
        foreach (var sprite in atlas.Sprites)
            if (!sprites.TryAdd(sprite.Name, sprite))
                Log.Error($"{Root}/{folder}/{sprite.Name}.svg has the name of a picture elsewhere and won't be found by it");
        return atlas;
    }

    /// <summary>Paints everything anew once the screen has become so large that the pictures would look coarse.</summary>
    static void FitScreen()
    {
        var scale = Math.Min(Screen.Width / plainScreen.X, Screen.Height / plainScreen.Y);
        var needed = Math.Min((int)MathF.Ceiling(scale - 0.1f), FinestGrain);
        lock (painted)
        {
            if (needed > grain)
            {
                grain = needed;
                foreach (var atlas in painted) atlas.Draw(grain);
            }
            FitSheets();
        }
    }

    /// <summary>Tells how large pictures are seen, so that the device needn't keep them finer than that.</summary>
    /// <param name="large">Folders with pictures that are seen larger than their files say.</param>
    /// <param name="world">Folders whose pictures are only seen in the world.</param>
    /// <param name="width">The least width of the world that is seen at once, in units.</param>
    public static void TellSizes(string[] large, string[] world, float width)
    {
        lock (painted)
        {
            (Pictures.large, worldly) = (large, (world, width));
            FitSheets();
        }
    }

    static void FitSheets()
    {
        const float enough = 0.95f, onProcessor = 0.84f;    // there, memory counts for more
        var scale = Math.Min(Screen.Width / plainScreen.X, Screen.Height / plainScreen.Y);
        foreach (var atlas in painted)
            if (worldly.Folders.Contains(atlas.Name)) atlas.Fit(atlas.FinestUnit * worldly.Width / Screen.Width, enough);
            else if (Screen.IsPaintedByProcessor && !large.Contains(atlas.Name.Split('/')[0])) atlas.Fit(1 / scale, onProcessor);
    }

    /// <summary>Makes the pictures of all folders, for screens as they are common, so that each start only reads them.</summary>
    public static void MakeAll()
    {
        Parallel.ForEach(FilesByFolder, static folder =>
        {
            for (var fine = 1; fine <= CommonGrain; fine++) Atlas.Make(folder, fine);
        });
    }

    /// <summary>
    /// For a new start in the same process. What is painted stays, unless there is another content folder now, or a smaller screen.
    /// </summary>
    internal static void Reset()
    {
        if (contentFolder == Content.Folder && grain == 1) return;
        contentFolder = Content.Folder;
        atlases.Clear();
        sprites.Clear();
        painted.Clear();
        files = null;
        grain = 1;
    }

    /// <summary>The file that draws a picture, which may be one of its layers.</summary>
    static string? Find(string name)
    {
        var file = name.Split('.')[0];
        return FilesByFolder.SelectMany(f => f).FirstOrDefault(f => Path.GetFileNameWithoutExtension(f.AsSpan()).SequenceEqual(file));
    }

    static string FolderOf(string file) => Path.GetDirectoryName(Path.GetRelativePath(Root, file))!.Replace('\\', '/');
}

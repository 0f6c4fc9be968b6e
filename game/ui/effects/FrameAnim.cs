namespace Varnhold.Skerrywar.UI;

/// <summary>Shows the pictures of an atlas one after the other, in the order of the numbers at the end of their names.</summary>
public sealed class FrameAnim : Component
{
    public Atlas? spriteAtlas;

    /// <summary>Pictures a second.</summary>
    public int speed = 30;

    public bool autoPlay = true;

    /// <summary>The image that shows the pictures: the one beside it unless set.</summary>
    public Image? targetImage;

    readonly List<(int number, Sprite sprite)> frames = [];
    int frameIndex;
    float frameTimeLeft;

    public bool playing { get; private set; }

    protected override void OnStart()
    {
        if (autoPlay) Play();
    }

    public void Play()
    {
        targetImage ??= Get<Image>();
        if (spriteAtlas is null) return;
        frames.Clear();
        foreach (var sprite in spriteAtlas.Sprites)
        {
            var name = sprite.Name.AsSpan();
            if (int.TryParse(name[name.TrimEnd("0123456789").Length..], out var number)) frames.Add((number, sprite));
            else LoggerHelper.Error($"The name of sprite {sprite.Name} does not end with a number, so the animation leaves it out");
        }
        frames.Sort(static (a, b) => a.number.CompareTo(b.number));
        if (frames.Count == 0 || playing) return;
        playing = true;
        Show(0);
    }

    public void Stop() => playing = false;

    void Show(int index)
    {
        frameIndex = index;
        frameTimeLeft = 1f / speed;
        targetImage!.Sprite = frames[index].sprite;
    }

    protected override void OnUpdate()
    {
        if (!playing || frames.Count == 0) return;
        if (frameTimeLeft <= 0) Show((frameIndex + 1) % frames.Count);
        frameTimeLeft -= Time.Delta;
    }
}

namespace Tests.Engine.Animation;

/// <summary>Something to animate, which writes down what its clips call and how far the animator was then.</summary>
public class Actor : Component
{
    public float lift, size = 5;
    public bool shielded;
    public Sprite? picture;
    public Colour Colour { get; set; } = Colour.White;
    public List<string> heard = [];
    public Action<string>? on;

    public void Hit() => Note("Hit");
    public void Step() => Note("Step");
    public void Done() => Note("Done");

    void Note(string what)
    {
        heard.Add($"{what} {Get<Animator>()!.NormalisedTime:0.##}");
        on?.Invoke(what);
    }

    /// <summary>What was called since the last time.</summary>
    public string Take()
    {
        var text = string.Join(", ", heard);
        heard.Clear();
        return text;
    }
}

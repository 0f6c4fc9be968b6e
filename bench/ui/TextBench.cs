/*
 * Measures what one canvas refresh costs after a text gets other content, another width or its own
 * value again. Fill builds the scene once per language, and the benchmarks then share its text and
 * the turn counter.
 */
using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench;

/// <summary>A text of 1,000 words: new, in a box of another width, and unchanged.</summary>
[MemoryDiagnoser]
public class TextBench
{
    readonly Text text = new() { Size = 20 };
    string[] texts = [];
    int turn;

    [Params("English", "Arabic", "Chinese")]
    public string Language { get; set; } = "English";

    [GlobalSetup]
    public void Fill()
    {
        GameLoop.Reset();
        var words = Language switch
        {
            "English" => "Raiders come from the north-east with many axes and one well-known grudge",
            "Arabic" => "تصل السفن الطويلة عند الفجر ومعها محاربون من الشمال احم البيوت",
            _ => "长船 在黎明 抵达 海岸 守住 海滩 烧掉 那艘船 一个 也别 放过",
        };
        // Both hold the same words, the second in reverse order, so swapping them changes the
        // content but hardly the amount of work.
        texts = [Repeat(words.Split(' ')), Repeat([.. words.Split(' ').Reverse()])];
        var canvas = Scenes.Create("Bench").Add(new SceneObject("canvas", new RectTransform()) { new Canvas() });
        canvas.Add(new SceneObject("text", new RectTransform { SizeDelta = new(1200, 700) }) { text });
        // Shows each text twice before measuring, so first-time costs stay out of the results.
        for (var i = 0; i < 4; i++) NewText();
    }

    string Repeat(string[] words) =>
        string.Join(Language == "Chinese" ? "" : " ", Enumerable.Range(0, 1000).Select(i => words[i % words.Length]));

    [Benchmark(Baseline = true)]
    public void NewText()
    {
        text.Value = texts[turn++ % 2];
        Canvases.Refresh();
    }

    [Benchmark]
    public void NewWidth()
    {
        // Alternates 1200 and 1300, as turn is even or odd, so each call after the first changes
        // the width.
        text.RectTransform.SetWidth(1200 + turn++ % 2 * 100);
        Canvases.Refresh();
    }

    [Benchmark]
    public void SameText()
    {
        text.Value = text.Value;
        Canvases.Refresh();
    }
}

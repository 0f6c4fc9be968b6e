namespace Tests.Engine.Interface;

/// <summary>A sheet of all languages, drawn as in the game, for people to look at.</summary>
public sealed class SpecimenTests : WorldTest
{
    static readonly Colour ink = Colour.Hex("1d2b36"), softInk = Colour.Hex("51606a"),
        paper = Colour.Hex("f7f0e1"), lamp = Colour.Hex("f3a32b");

    static readonly string[] paragraphs =
    [
        "Raiders come from the north-east with 1,240 axes and one well-known grudge. "
            + "“Hold the beach,” says Eira, “and/or burn the ship – nobody’s counting.”",
        "تصل السفن الطويلة عند الفجر (3 سفن)، ومعها 1,240 محاربًا من Skarholm. احمِ البيوت، ولا تدع العدو يحرق القرية!",
        "长船在黎明时分抵达第3章的海岸。“守住海滩！”艾拉说道，“烧掉那艘船……一个也别放过。”（剩余1,240枚金币）",
        "夜明けとともに、長い船が三隻、島に着く。「浜を守れ！」とエイラは言った。ちょっと待って、キャプテン。",
        "เรือยาวมาถึงชายฝั่งในตอนเช้า จงปกป้องบ้านเรือนของชาวเกาะ และอย่าให้ศัตรูเผาหมู่บ้านนี้ได้",
        "На рассвете к острову подходят драккары. «Держите берег!» — кричит Эйра, и 24 воина поднимают щиты.",
        "Những chiếc thuyền dài cập bến lúc bình minh. Hãy bảo vệ làng chài và đừng để giặc đốt nhà của người dân.",
        "새벽에 긴 배가 섬에 도착합니다. “해변을 지켜라!” 에이라가 외쳤습니다. 24명의 전사가 방패를 듭니다.",
    ];

    readonly SceneObject canvas;

    public SpecimenTests()
    {
        Assert.True(Screen.Open("Specimen", 1280, 720, offscreen: true));
        canvas = scene.Add(new SceneObject("canvas", new RectTransform())
        {
            new Canvas(), new CanvasScaler { ReferenceSize = new(1920, 1080) },
        });
        canvas.Add(new SceneObject("paper", new RectTransform().Fill()) { new RawImage { Colour = paper } });
    }

    Text Put(string value, float x, float top, float width, float size,
        FontWeight weight = FontWeight.SemiBold, Colour? colour = null, params Component[] effects)
    {
        var text = new Text { Value = value, Size = size, Weight = weight, Colour = colour ?? ink, Alignment = TextAlignment.UpperLeft };
        var place = new RectTransform
        {
            AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1), AnchoredPosition = new(x, -top), SizeDelta = new(width, 300),
        };
        var item = new SceneObject("text", place) { text };
        foreach (var effect in effects) item.Add(effect);
        canvas.Add(item);
        return text;
    }

    [Fact]
    public void Every_language_reads_well_on_small_and_large_screens()
    {
        Put("Skarholm holds", 60, 30, 900, 104, FontWeight.Black);
        Put("Sail on", 980, 36, 380, 88, FontWeight.Black, lamp, new TextOutline { Width = 8, Colour = ink });
        Put("Train · 5 <coin> · 12:05:59", 1390, 66, 500, 44, FontWeight.Black).Pictures = [Pictures.Named("coin")];
        var texts = new List<Text>();
        for (var i = 0; i < paragraphs.Length; i++) texts.Add(Put(paragraphs[i], 60 + i % 2 * 920, 190 + i / 2 * 205, 860, 36));
        Put("Throws a line down · 2 h · 2/3 · Zurück zur Übersicht · Découvrez l’île dès maintenant ! · Türkçe · Português",
            60, 1010, 1800, 36, colour: softInk);
        var lines = Capture("text-720");

        Screen.SetSize(3840, 2160);
        Assert.Equal(lines, Capture("text-2160"));

        string Capture(string name)
        {
            Frames(3);
            var picture = Screen.Capture();
            Artifacts.Save(picture, name);
            Assert.All(texts, t => Assert.InRange(InkIn(picture, t), 0.05f, 0.3f));
            return string.Join(' ', texts.Select(t => t.LineCount));
        }
    }

    /// <summary>How much of a text's lines is covered with ink.</summary>
    static float InkIn(Texture picture, Text text)
    {
        var (first, last) = (text.CharacterRect(0), text.CharacterRect(text.Value.Length - 1));
        var box = text.RectTransform.Rect;
        var (min, max) =
            (text.Transform.TransformPoint(new(box.X, last.Y, 0)), text.Transform.TransformPoint(new(box.Max.X, first.Max.Y, 0)));
        float black = 0, all = 0;
        for (var y = (int)min.Y; y < max.Y; y++)
            for (var x = (int)min.X; x < max.X; x++, all++) black += (paper.R - ((Colour)picture[x, y]).R) / (paper.R - ink.R);
        return black / all;
    }

    public override void Dispose()
    {
        Screen.Close();
        base.Dispose();
    }
}

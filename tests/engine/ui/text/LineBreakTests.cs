using System.Text;

namespace Tests.Engine.Interface;

public sealed class LineBreakTests
{
    /// <summary>A bar stands wherever a line may end.</summary>
    [Theory]
    [InlineData("English", "Hold |the |beach, |and/|or |burn |the |well-|known |ship.")]
    [InlineData("numbers", "3/7 |stars, |-5 |coins, |1,240.5 |gold, |10 %, |1990–2000, |up |to |+3")]
    [InlineData("dashes", "wait—|what |– |nobody’s |counting… |“Hold |it!” |she |said |(twice).")]
    [InlineData("French", "Prêt ! |« Oui », |dit-|elle : |l’île |tient ; |10 €")]
    [InlineData("glued", "2\u00A0h |and |5\u2060/\u2060x |no\u2011break |zero\u200B|width")]
    [InlineData("soft hyphen", "Über\u00AD|see\u00AD|handel")]
    [InlineData("Chinese", "长|船|抵|达|第|3|章|的|海|岸。|“守|住！”|艾|拉|说，|烧|（全|部）|吧……|一|个|——|也|别|放|过|12%")]
    [InlineData("Japanese", "「浜を|守れ！」|と|エイラ。|ちょっ|と|キャプテン、|人々が|サーガ|を|歌う")]
    [InlineData("Korean", "새벽에 |긴 |배가 |섬에 |도착합니다.")]
    [InlineData("Thai", "เรือยาว|มาถึง|ชายฝั่ง|ใน|ตอนเช้า |จง|ปกป้อง|บ้านเรือน|ของ|ชาวเกาะ")]
    [InlineData("Thai strangers", "ทหาร|สการ์โฮล์ม|ต่างๆ |กขค")]
    [InlineData("Arabic", "تصل |السفن |(3 |سفن)، |ومعها |1,240 |محاربًا")]
    [InlineData("marks", "e\u0301te\u0301 |👨‍👩‍👧 |ok")]
    [InlineData("mixed", "Skarholm|島の|Eira")]
    public void Lines_break_where_the_language_allows(string language, string marked)
    {
        var text = marked.Replace("|", "");
        var breaks = new Break[text.Length];
        LineBreaks.Find(text, breaks);
        var found = new StringBuilder();
        for (var i = 0; i < text.Length; i++) found.Append(breaks[i] == Break.Allowed ? "|" : "").Append(text[i]);
        Assert.Equal((language, marked), (language, found.ToString()));
    }

    [Fact]
    public void Every_kind_of_new_line_ends_one_and_letters_keep_their_marks()
    {
        const string text = "a\nb\r\nc\u2028d e\u0301 ที่เกา";
        var breaks = new Break[text.Length];
        LineBreaks.Find(text, breaks);
        Assert.Equal([2, 5, 7], Enumerable.Range(0, text.Length).Where(i => breaks[i] == Break.Must));
        Assert.All("\u0301\u0E35\u0E48", mark => Assert.Equal(Break.Never, breaks[text.IndexOf(mark)]));
        Assert.Equal(Break.Never, breaks[text.IndexOf('เ') + 1]);   // its vowel is written before the letter
        Assert.Equal(Break.Never, breaks[^1]);
    }
}

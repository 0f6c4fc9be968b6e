using Qel.Utilities;
using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class LookupTests
{
    [Fact]
    public void Texts_of_numbers_are_made_once()
    {
        Assert.Same(IntStringCache.GetNumber(-3), IntStringCache.GetNumber(-3));
        Assert.Equal(("-3", "150%", " /   12"),
            (IntStringCache.GetNumber(-3), IntStringCache.percent.Get(150), new IntStringCache(" / {0,4}").Get(12)));
    }

    sealed class Counted(string name) : LookupReference(name)
    {
        public int lookups;
        protected override int Lookup() => ++lookups * 0;
    }

    [Fact]
    public void A_name_is_looked_up_once_even_if_there_is_nothing()
    {
        var reference = new Counted("Walk");
        Assert.Equal((0, 0, "Walk (0)"), (reference.id, reference, reference.ToString()));
        Assert.Equal(1, reference.lookups);
    }

    [Theory]
    [InlineData("", "anything", true)]
    [InlineData(@"-\.meta$", "Art/House.META", false)]
    [InlineData(@"-\.meta$", "Art/House.svg", true)]
    [InlineData("assets;;-temp", "My/Assets/a", true)]
    [InlineData("assets;;-temp", "My/Assets/Temp/a", false)]
    [InlineData("assets;;-temp", "My/a", false)]
    [InlineData(@"+a\;b", "a;b", true)]
    [InlineData(@"+a\;b", "a", false)]
    [InlineData(@"a\\;b", @"b", true)]
    public void Paths_pass_a_list_of_patterns(string pattern, string path, bool passes) =>
        Assert.Equal(passes, new PathPatternFilter(pattern).Accepts(path));

    [Fact]
    public void A_checksum_can_be_made_piece_by_piece()
    {
        var bytes = "123456789"u8;
        Assert.Equal(0xCBF43926, Crc32.Of(bytes));
        Assert.Equal(0xCBF43926, Crc32.Of(bytes[4..], Crc32.Of(bytes[..4])));
        Assert.Equal(0u, Crc32.Of([]));
    }
}

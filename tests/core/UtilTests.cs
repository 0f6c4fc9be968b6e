/*
 * Tests small helpers that stand apart from each other: cached number texts, names looked up on
 * first use, path filters, settings that vary by platform, and the recognition of devices. The
 * nested classes are fixtures: Counted counts its lookups, while View and Limits give the platform
 * settings a component to live in and to be cloned with.
 */
using Qel.Utilities;
using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class UtilTests : WorldTest
{
    [Fact]
    public void Texts_of_numbers_are_made_once()
    {
        Assert.Same(IntStringCache.GetNumber(-3), IntStringCache.GetNumber(-3));
        Assert.Equal(("-3", "150%", " /   12"), (IntStringCache.GetNumber(-3), IntStringCache.percent.Get(150), new IntStringCache(" / {0,4}").Get(12)));
    }

    sealed class Counted(string name) : LookupReference(name)
    {
        public int lookups;
        /// <summary>
        /// Yields 0 whatever the count, as if the name were unknown.
        /// </summary>
        protected override int Lookup() => ++lookups * 0;
    }

    [Fact]
    public void A_name_is_looked_up_once_even_if_there_is_nothing()
    {
        var reference = new Counted("Walk");
        // Three reads cost one lookup although the result is 0, so 0 cannot serve as the mark for
        // a lookup still to be done.
        Assert.Equal((0, 0, "Walk (0)"), (reference.id, reference, reference.ToString()));
        Assert.Equal(1, reference.lookups);
    }

    /// <summary>
    /// A semicolon parts the patterns, a minus shuts out, and case is ignored. With nothing but
    /// exclusions, all else passes; once there is an inclusion, one must match. Empty parts are
    /// skipped, or "My/a" would pass. A backslash keeps a semicolon in the pattern, but a doubled
    /// backslash stands for itself, so the semicolon after it parts again.
    /// </summary>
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

    sealed class View : Component
    {
        public PlatformVariantSettings<Limits> limits = new();
    }

    [ByValue]
    sealed class Limits
    {
        public float width = 7.5f;
    }

    [Fact]
    public void The_first_variant_for_a_kind_of_device_counts()
    {
        var view = new View();
        var phone = new PlatformSettingsMap<Limits> { platform = EPlatform.Phone, settings = new() { width = 3 } };
        // The entry for platform 0 stands first and is still passed over. A phone takes the second
        // entry before the search gets to the third; Linux fits none and gets the defaults.
        view.limits.platformVariants = [new() { platform = 0 }, phone, new() { platform = EPlatform.Mobile }];
        Assert.Same(phone.settings, view.limits.SettingsOn(EPlatform.AndroidPhone));
        Assert.Same(view.limits.platformVariants[2].settings, view.limits.SettingsOn(EPlatform.IOSTablet));
        Assert.Same(view.limits.defaultValues, view.limits.SettingsOn(EPlatform.Linux));

        var copy = new SceneObject("View") { view }.Clone().Get<View>()!.limits.SettingsOn(EPlatform.IOSPhone);
        Assert.NotSame(phone.settings, copy);
        Assert.Equal(3, copy.width);
    }

    [Fact]
    public void Large_touch_screens_are_tablets()
    {
        var size = new Vector2(1536, 2048);
        // The same pixels make a smaller screen at a density of 326 than at 264. A density of 0
        // has to give false, not a screen of endless size.
        Assert.Equal((false, true, false), (PlatformInfo.IsTablet(size, 326), PlatformInfo.IsTablet(size, 264), PlatformInfo.IsTablet(size, 0)));
        Assert.True(PlatformInfo.IsPlatform(EPlatform.PC));
        Assert.False(PlatformInfo.IsPlatform(EPlatform.Touchscreen | EPlatform.Console));
        Assert.Equal((1688, 480, 103), ((int)EPlatform.Touchscreen, (int)EPlatform.Console, (int)EPlatform.Antialiased));
    }
}

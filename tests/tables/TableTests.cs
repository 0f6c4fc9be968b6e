using System.Reflection;
using System.Text.RegularExpressions;
using Proto;

namespace Tests.Tables;

public sealed class TableTests
{
    /// <summary>A missing column, a broken row or a number that leads nowhere is told with its file and row.</summary>
    [Fact]
    public void All_tables_of_the_game_are_sound()
    {
        TablesConfig.LoadAll(Content.Folder);
        Assert.Equal(38, TablesConfig.tableNames.Count);
        Assert.Equal(10, LevelInfo.Instance._table.Count(level => level.ChapterBigIndex == 1));
        Assert.Same(ProduceInfo.Instance, TablesConfig.Loaded("ProduceInfo"));
    }

    /// <summary>Cards and parcels for money have their tables, but the game sells none, so it loads none of these.</summary>
    [Fact]
    public void Tables_that_are_not_loaded_can_be_read()
    {
        const BindingFlags own = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var unloaded = typeof(MonthCardInfo).Assembly.GetTypes().Where(static type => type is { IsAbstract: false, IsClass: true }
            && type.IsAssignableTo(typeof(Iproto)) && !TablesConfig.tableNames.Contains(type.Name)).ToList();
        Assert.Equal(7, unloaded.Count);
        foreach (var type in unloaded)
        {
            var columns = type.Assembly.GetType($"{type.FullName}Item")!.GetFields(own).Select(static column =>
                $"\"{column.Name}\": {(column.FieldType == typeof(string) ? "\"a\"" : column.FieldType.IsPrimitive ? "1" : "[]")}");
            var table = (Iproto)Activator.CreateInstance(type)!;
            table.LoadFromJson($"{{\"7\": {{{string.Join(", ", columns)}}}}}");
            table.lazy_load();
            Assert.True(table.HasRow("7"), type.Name);
        }
    }

    [Fact]
    public void Every_text_that_a_table_names_is_written()
    {
        TablesConfig.LoadAll(Content.Folder);
        var texts = File.ReadLines(Content.FullPath("texts/en.tsv")).Select(static line => line.Split('\t')[0]).ToHashSet();
        Assert.Empty(TablesConfig.tableNames.SelectMany(static name => TablesConfig.Loaded(name)!.Marked<TermAttribute>()).Except(texts));
    }

    [Fact]
    public void Lists_can_be_written_in_brackets()
    {
        Assert.Equal("[[1,2],[3]]", ListFieldHelper.FromIntListList(ListFieldHelper.ToIntListList("[[1,2],[3]]")));
        Assert.Equal("[[a],[b,c]]", ListFieldHelper.FromStringListList(ListFieldHelper.ToStringListList("[[a],[b,c]]")));
        Assert.Equal([1.5f, -2], ListFieldHelper.ToFloatList("[1.5,-2]"));
        Assert.Empty(ListFieldHelper.ToIntListList("[]"));
        Assert.Equal("[]", ListFieldHelper.FromIntList(null));
    }

    [Theory]
    [InlineData("", "tables/SkillInfo.json: The text is empty")]
    [InlineData("[]", "tables/SkillInfo.json: The text holds no JSON object")]
    [InlineData("{\n\"2\": {", "tables/SkillInfo.json: Expected depth to be zero at the end of the JSON payload. * LineNumber: 1*")]
    [InlineData("""{"2": 5}""", "tables/SkillInfo.json: row 2 is no object")]
    [InlineData("""{"2": {"Levels": []}}""", "tables/SkillInfo.json: row 2 lacks the column NameKey")]
    [InlineData("""{"2": {"Levels": [1, 2.5], "NameKey": ""}}""", "tables/SkillInfo.json: row 2, column Levels: 2.5 is not a whole number")]
    [InlineData("""{"2": {"Levels": [], "NameKey": null}}""", "tables/SkillInfo.json: row 2, column NameKey: nothing is not a text")]
    public void A_broken_table_says_where(string text, string complaint)
    {
        var table = new SkillInfo();
        table.LoadFromJson(text);
        for (var time = 0; time < 2; time++)    // it stays broken
        {
            var said = Assert.Throws<InvalidDataException>(table.lazy_load).Message;
            Assert.Matches($"^{Regex.Escape(complaint).Replace("\\*", ".*")}$", said);
        }
    }

    [Fact]
    public void Numbers_that_lead_nowhere_are_told_with_their_row()
    {
        TablesConfig.LoadAll(Content.Folder);
        Assert.Equal(
            ["tables/GoodInfo.json: row 7, column Cost names row 99 of ItemInfo, which is missing",
             "tables/GoodInfo.json: row 7, column Awards names row 9999 of ProduceInfo, which is missing"],
            Filled<GoodInfo>("""
                {"7": {"ShopId": 1, "Cost": [2, 99, 1], "Awards": [1, 9999], "SortOrder": 0, "LimitTimes": 0}}
                """).BrokenLinks());
        Assert.Equal(
            ["tables/ProduceInfo.json: row 3, column Product names row 77 of HeroInfo, which is missing"],
            Filled<ProduceInfo>("""
                {"3": {"OutputType": 0, "OutputParam": 0, "Product": [[4, 77, 1, 10000], [1, 1, 5, 10000], [5, 3600, 0, 0]]}}
                """).BrokenLinks());
    }

    [Fact]
    public void Rows_keep_the_order_of_the_file_and_are_found_by_their_exact_ids()
    {
        var table = Filled<SevenDayInfo>("""
            {   // three days
                "3": {"reward": [30]}, "1": {"reward": 10, "note": "for nobody"}, "2": {"reward": ["20", 21.0]}, "3": {"reward": null}
            }
            """);
        Assert.Equal(["3", "1", "2"], table._table.Select(row => row.id));
        Assert.Equal(("3", "2", 3), (table.First()!.id, table.Last()!.id, table.Count));
        Assert.Empty(table.Find("3")!.reward);
        Assert.Equal([10], table.Find(1)!.reward);
        Assert.Equal([20, 21], table.Find("2")!.reward);
        Assert.All(new[] { "", "01", "999", null }, key => Assert.Null(table.Find(key)));
        Assert.Null(Filled<SevenDayInfo>("{}").First());
    }

    [Fact]
    public void A_new_row_takes_the_place_of_the_first_until_the_index_has_been_renewed()
    {
        var table = Filled<SevenDayInfo>("""{"1": {"reward": [1]}, "2": {"reward": [2]}, "3": {"reward": [3]}}""");
        var added = table.AddNew();
        Assert.Equal(("1", 4), (added.id, table.Count));
        Assert.Same(added, table.Find("1"));
        Assert.Equal("4", table.AddNew().id);
        table.Del("3");
        table.Del("8");
        Assert.Equal(["1", "2", "1", "4"], table._table.Select(row => row.id));
    }

    [Fact]
    public void Values_go_by_their_texts()
    {
        var row = TableValueReader.ParseTableObject("""
            {"lists": [[1, "2"], 3, null, []], "texts": [["a"], null, "b"], "point": {"x": "abc", "y": 2}}
            """)!;
        Assert.Equal([[1, 2], null, null, []], TableValueReader.ToIntListList(row["lists"]).ConvertAll(list => list?.list));
        Assert.Equal([["a"], null, ["b"]], TableValueReader.ToTextListList(row["texts"]).ConvertAll(list => list?.list));
        Assert.Equal(new(0, 2), TableValueReader.ToVector2(row["point"]));
        Assert.Equal(Vector2.Zero, TableValueReader.ToVector2(null));
        Assert.Equal([2.5f], TableValueReader.ToFloatList(2.5));
        Assert.Equal(long.MaxValue, TableValueReader.ToLong(" 9223372036854775807"));
        Assert.All(new object[] { "7", 7.5, true }, value => Assert.Throws<FormatException>(() => TableValueReader.ToIntList(value)));
        Assert.Throws<FormatException>(() => TableValueReader.ToInt(1L + int.MaxValue));
        Assert.Null(TableValueReader.ParseTableObject(""));
    }

    static T Filled<T>(string text) where T : Iproto, new()
    {
        var table = new T();
        table.LoadFromJson(text);
        table.lazy_load();
        return table;
    }
}

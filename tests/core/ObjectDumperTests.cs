using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class ObjectDumperTests
{
    enum Raider { Sword, Archer }

    [DumpAsText]
    class Note
    {
        public int pages = 3;
        public override string ToString() => "a note";
    }

    sealed class LongNote : Note;

    class Base { readonly float inherited = 0.5f; public float Read => inherited; }

    sealed class Hero : Base
    {
        public int age = 31;
        public string Name { get; } = "Aske";
        [DumpFormat("0x{0:X4} ({0})")] public int seed = 255;
        [DumpHidden] public int secret = 7;
        [DumpIndexNames(typeof(Raider))] public int[] killed = [4, 5, 6];
        public List<string> songs = [];
        public Note note = new LongNote();
        public Hero? friend;
    }

    [Fact]
    public void An_island_is_told_in_short_where_it_is_not_the_one_that_is_asked_about()
    {
        var island = new LevelState
        {
            coinCount = 2, coinTarget = 7, heroId = 4, item = new("Gone long ago", 1), checkpointState = CheckpointState.Saved,
        };
        Assert.Equal("\n    0 : :  2/7 coins, hero[4], Gone long ago [1], Checkpoint Saved", ObjectDumper.Dump(new[] { island }));
        Assert.Contains("\n    coinTarget : 7", ObjectDumper.Dump(island));
    }

    [Fact]
    public void Everything_is_shown_one_line_a_field()
    {
        var hero = new Hero { friend = new Hero { friend = null } };
        var text = ObjectDumper.Dump(hero);
        Assert.StartsWith("""

                age : 31
                Name : Aske
                seed : 0x00FF (255)
                secret : <values hidden>
                killed : 
                    Sword : 4
                    Archer : 5
                    2 : 6
                songs : List`1 [empty]
                note : a note
                friend : 
                    age : 31
            """, text);
        Assert.Contains("\n        friend : <null>", text);
        Assert.EndsWith("\n    inherited : 0.5", text);

        Assert.Equal(("<null>", "5", "\n    pages : 3"), (ObjectDumper.Dump(null), ObjectDumper.Dump(5), ObjectDumper.Dump(new Note())));
        hero.friend.friend = hero;
        Assert.Equal(12, ObjectDumper.Dump(hero).Split("friend : ").Length - 1);   // a circle ends
    }
}

using System.Globalization;
using Qel.Utilities;
using Varnhold.Skerrywar.UI;

namespace Varnhold.Skerrywar.RaidPlanning;

/// <summary>
/// Raids by hand, for developers: lays them out and keeps them: <c>./play raids</c>. Time runs upwards, and ships that lie side by side
/// land together. Nobody else reads its words, so they have no translations.
/// </summary>
public sealed class RaidsMenu : UIScreen
{
    /// <summary>Size of the board's unit on the screen, and of the faces there and in the row below.</summary>
    const float unit = 96, aboard = 50, face = 92;

    const float rim = 16, waveWidth = 8, waveHeight = 6, headline = 56, row = 104;

    /// <summary>Room that faces aboard and the numbers below them need, measured down from the middle of the faces.</summary>
    const float belowFaces = 84;

    static readonly Colour hull = Colour.Hex("7a5540");

    readonly List<AgentInfo> recruits = [];
    RaidPlanningBoard board = null!;
    RaidShipToken? chosen;
    RectTransform table = null!;
    Rows<Wave> waves = null!;
    Rows<Ship> ships = null!;
    InputField name = null!;
    Label note = null!;

    /// <summary>A wave on the screen.</summary>
    sealed class Wave : Component
    {
        public Label title = null!;

        public static Wave Make()
        {
            var wave = new Wave { title = Lettering.Name(default, Lettering.button, alignment: TextAlignment.MiddleLeft) };
            var water = new SceneObject("Wave", new RectTransform { SizeDelta = new Vector2(waveWidth, waveHeight) * unit })
            {
                wave, new BoardPiece(), new RoundedBox { Radius = Panels.smallRadius, Colour = Palette.paper.WithAlpha(0.5f) },
                new SceneObject("Title", Place.At(rim, -headline, 600, headline)) { wave.title },
            };
            for (var i = 1; i < waveHeight; i++)
            {
                water.Add(Panels.Divider(Place.AtBottom(0, i * unit - 1, waveWidth * unit, 2)));
                water.Add(new SceneObject("Seconds", Place.AtBottom(rim, i * unit, 100, 44))
                {
                    Lettering.Note(Words.Plain(IntStringCache.GetNumber((int)(i * RaidShipToken.secondsPerUnit)) + " s")),
                });
            }
            return wave;
        }
    }

    /// <summary>A ship on the screen, with the faces of those aboard.</summary>
    sealed class Ship : Component
    {
        public readonly RoundedBox shape = new() { Radius = RoundedBox.Round, Colour = hull, LineColour = Palette.ink, Line = 4 };
        [NotCloned] public Rows<AgentInfo> crew = null!;

        public static Ship Make()
        {
            var ship = new Ship();
            var crew = new SceneObject("Crew", new RectTransform()) { new RowLayout(), new SizeFitter() };
            ship.crew = new(crew, static () =>
            {
                var info = AgentInfo.Build(aboard).Get<AgentInfo>()!;
                info.text.Object.Add(new TextOutline { Width = 8, Colour = Palette.paper });    // it lies on the ship and on the water
                return info;
            });
            _ = new SceneObject("Ship", new RectTransform()) { ship, new BoardPiece(), ship.shape, crew };
            return ship;
        }
    }

    public static SceneObject Build()
    {
        var menu = new RaidsMenu { table = Corner() };
        SceneObject water = new("Waves", Corner()), fleet = new("Ships", Corner());
        (menu.waves, menu.ships) = (new(water, Wave.Make), new(fleet, Ship.Make));
        menu.note = Lettering.Plain(default, Lettering.note, Palette.softInk);
        var field = Controls.Field("Name", Place.AtBottomRight(560, 0, 460, row), Words.Plain("Name"));
        menu.name = field.GetBelow<InputField>(inactive: true)!;
        var screen = Screens.Full("Raids", menu, Words.Plain("Raids"),
            new SceneObject("Board", Place.At(0, 0, 2064, headline + waveHeight * unit + rim))
            {
                new RectMask(), new EmptyGraphic(), new ScrollView { Content = menu.table, Vertical = false },
                new SceneObject("Table", menu.table) { water, fleet },
            },
            new SceneObject("Note", Place.AtBottom(0, row + 16, 2064, 60)) { menu.note }, field,
            Controls.Disc("Fewer", Place.AtBottom(8.3f * row, 0, row, row), "bin", menu.Dismiss),
            Controls.Button("Save", Place.AtBottomRight(280, 0, 256, row), Words.Plain("Save"), menu.Save),
            Controls.Button("Load", Place.AtBottomRight(0, 0, 256, row), Words.Plain("Load"), menu.Load));
        foreach (var kind in Enum.GetValues<VikingType>()) screen.Child("Body")!.Add(menu.Recruits(kind));
        return screen;

        static RectTransform Corner() => new() { AnchorMin = default, AnchorMax = default, Pivot = default, SizeDelta = default };
    }

    /// <summary>A face that is dragged onto a ship or the water. Pressed, one more of his kind joins the chosen ship.</summary>
    SceneObject Recruits(VikingType kind)
    {
        var raider = AgentInfo.Build(face);
        var place = (RectTransform)raider.Transform;
        (place.AnchorMin, place.AnchorMax) = (default, default);
        place.AnchoredPosition = new(((int)kind - 0.5f) * row, row / 2);
        recruits.Add(raider.Get<AgentInfo>()!);
        raider.Add(new EmptyGraphic());
        raider.Add(new BoardPiece
        {
            press = () => Recruit(chosen.Alive(), kind),
            dropped = pixel =>
            {
                var target = OnBoard(pixel);
                if (RaidTable.WaveAt(board, target) is not { } wave) return;
                Recruit(wave.shipTokens.Find(ship => ship.Contains(target))
                    ?? RaidTable.AddShip(wave, target - wave.Transform.Position), kind);
            },
        });
        return raider;
    }

    /// <summary>Sends one of those ashore who came aboard last. A ship without raiders is gone.</summary>
    void Dismiss()
    {
        if (chosen.Alive() is not { } ship) return;
        RaidTable.Add(ship, ship.agentTokens[^1].agent!.Get<VikingAgent>()!.kind, -1);
        if (ship.agentTokens.Count == 0) ship.Object.Destroy();
        RaidTable.Tidy(board);
        Refresh();
    }

    void Recruit(RaidShipToken? ship, VikingType kind)
    {
        if (ship is null) return;
        RaidTable.Add(ship, kind, 1);
        chosen = ship;
        RaidTable.Tidy(board);
        Refresh();
    }

    public override void OpenMenu()
    {
        base.OpenMenu();
        foreach (var raider in recruits) raider.Show(recruits.IndexOf(raider) + 1);
        Open(new());
    }

    void Open(RaidSketch sketch)
    {
        board.Alive()?.Object.Destroy();
        board = RaidTable.Build(sketch);
        Object.Scene!.Add(board.Object);
        chosen = null;
        Refresh();
        Tell($"Drag raiders onto the water. Kept here: {string.Join(", ", RaidSketch.Names)}");
    }

    void Tell(string words) => note.words = Words.Plain(words);

    void Save()
    {
        var file = RaidSketch.Tidy(name.Value);
        if (file == "") Tell("A raid needs a name");
        else
        {
            RaidSketch.Of(board).Save(file);
            Tell($"Kept as {file}. It takes {board.ToPlan(file).raidDef.TotalTime:0} seconds");
        }
    }

    void Load()
    {
        if (RaidSketch.Load(RaidSketch.Tidy(name.Value)) is { } sketch) Open(sketch);
        else Tell($"There is none of that name, but {string.Join(", ", RaidSketch.Names)}");
    }

    /// <summary>The place on the board at a pixel of the screen. Little below the edge of a wave is still on it.</summary>
    Vector3 OnBoard(Vector2 pixel)
    {
        var place = (table.ScreenToLocal(pixel) - new Vector2(waveWidth / 2 * unit, rim)) / unit;
        return new(place.X, 0, place.Y is < 0 and > -0.5f ? 0 : place.Y);
    }

    static Vector3 OnTable(Vector3 place) => new(place.X * unit + waveWidth / 2 * unit, place.Z * unit + rim, 0);

    void Refresh()
    {
        var all = board.AllBelow<RaidWaveToken>(inactive: true);
        table.SetSize(new(((all.Count - 1) * RaidTable.pitch + waveWidth) * unit, headline + waveHeight * unit + rim));
        waves.Show(all, static wave => wave.GetHashCode(), (piece, wave) =>
        {
            piece.title.words = Words.Plain(wave.unitCount == 0 ? "" : wave.Name);
            piece.Transform.LocalPosition = OnTable(wave.Transform.Position + new Vector3(0, 0, waveHeight / 2));
            piece.Get<BoardPiece>()!.dropped = pixel =>
            {
                wave.Transform.LocalPosition = new(OnBoard(pixel).X, 0, 0);
                RaidTable.Tidy(board);
                Refresh();
            };
        });
        ships.Show(all.SelectMany(static wave => wave.shipTokens), static ship => ship.GetHashCode(), (piece, ship) =>
        {
            var place = (RectTransform)piece.Transform;
            place.SizeDelta = new Vector2(2 * ship.hullRadius, ship.hullLength) * unit;
            place.LocalPosition = OnTable(ship.Transform.Position);
            piece.shape.LineColour = ship == chosen ? Palette.lamp : Palette.ink;
            // On ships that come first they move up, or the board's lower edge would hide how many are aboard
            piece.Object.Child("Crew")!.Transform.LocalPosition = new(0, Math.Max(0, belowFaces - place.LocalPosition.Y), 0);
            piece.crew.Show(ship.agentTokens, static load => load.GetHashCode(), static (info, load) =>
            {
                info.Show((int)load.agent!.Get<VikingAgent>()!.kind);
                info.text.words = Words.Plain(load.count.ToString(CultureInfo.InvariantCulture));
            });
            var view = piece.Get<BoardPiece>()!;
            view.press = () =>
            {
                chosen = ship;
                Refresh();
            };
            view.dropped = pixel =>
            {
                RaidTable.Drop(board, ship, OnBoard(pixel));
                Refresh();
            };
        });
    }
}

using Qel.Utilities;
using Varnhold.Skerrywar.Flag;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The face of a hero over his squad, with how many soldiers are left. For a moment it also shows which ability can be used again.
/// </summary>
public sealed class BattleHudIconCell : Component, IPoolable
{
    public const float size = 76;

    /// <summary>Height of the row with the island's name at the top of the screen.</summary>
    const float topRow = 156;

    const float blinkSeconds = 3;
    const int fewest = 3, few = 6;

    /// <summary>
    /// Size of the face while the squad is full and has nothing to tell, and how quickly it gets there and comes and goes, a second.
    /// </summary>
    const float smallest = 0.66f, growth = 6;

    /// <summary>
    /// How much is seen of a face with something to tell that lies over raiders. One that is fainter than the second number is not there
    /// for the pointer, nor for others.
    /// </summary>
    const float thin = 0.6f, faint = 0.3f;

    /// <summary>
    /// How far places may lie apart to count as one, for how many seconds a face stays at one that isn't wanted any more, and how far a
    /// squad that stands still may move in a second.
    /// </summary>
    const float near = 12, patience = 0.5f, still = 120;

    /// <summary>Room between the tip of the flag and the face over it.</summary>
    const float overFlag = 6;

    /// <summary>
    /// A squad fights while raiders are so near to its hero, and for so many seconds after. For as long one sees that somebody has fallen.
    /// </summary>
    const float fightReach = 1.3f, memory = 2;

    /// <summary>Room around a face in which raiders are seen.</summary>
    const float besideFace = 24;

    /// <summary>
    /// Where else a face may stand if people are behind it, the nearest places first: over the flag and beside it, in sizes of the face.
    /// </summary>
    static readonly Vector2[] ways =
        [default, new(0, 0.7f), new(-0.9f, 0.4f), new(0.9f, 0.4f), new(0, 1.4f), new(-1.7f, 0.7f), new(1.7f, 0.7f), new(0, 2.1f)];

    static readonly AnimatorPlan plan = new()
    {
        new AnimatorLayer
        {
            new AnimatorState("CDBlink", new Clip(0.6f, loops: true)
                .Move((Transform t) => t.LocalScale.X, Curve.Soft((0, 0.9f), (0.3f, 1.12f), (0.6f, 0.9f)))
                .Move((Transform t) => t.LocalScale.Y, Curve.Soft((0, 0.9f), (0.3f, 1.12f), (0.6f, 0.9f)))),
        },
    };

    public Portrait heroIcon = null!;
    public SceneObject CoolDownImage = null!;
    public Image coolDownPicture = null!;
    public Label m_Count = null!;
    public RoundedBox countGround = null!;

    /// <summary>The face and the number on it.</summary>
    public Transform picture = null!;

    public CanvasGroup group = null!;

    [NotCloned] readonly List<ActiveAbility> watched = [];
    Vector2 offset, overSquad, wasOver, aside, goal;
    double wantedAt;

    /// <summary>Which of <see cref="ways"/> the face has taken.</summary>
    int way;
    FlagMesh? flag;
    Routine? blinking;
    int shownCount;
    double lastFoe, lastLoss;

    /// <summary>Whether the face still follows its squad.</summary>
    bool tracking = true;

    internal EnglishSquad? squad { get; private set; }

    /// <summary>How far a display beside the face reaches to its right, at its drawn size.</summary>
    internal float reach;

    /// <summary>Where the face is to stand: over its squad, or beside that place if another face or a flag is there.</summary>
    internal Vector2 wantedPlace;

    /// <summary>The squad's flag as it is seen, in the same coordinates.</summary>
    internal Rect flagArea { get; private set; }

    /// <summary>Size at which the face is drawn, in parts of <see cref="size"/>.</summary>
    internal float Scale => Transform.LocalScale.X * picture.LocalScale.X;

    /// <summary>From the foot of the face, which is its place, to its middle.</summary>
    internal Vector2 ToMiddle => new(0, size * Scale / 2);

    /// <summary>Whether one sees the face now. It makes room for a fight unless it has something to tell.</summary>
    internal bool IsSeen => IsRunning && group.Alpha > faint;

    internal bool IsAt(Vector2 screenPoint) => ((RectTransform)picture).ContainsScreenPoint(screenPoint);

    /// <summary>A squad that has left the island by ship has no face any more.</summary>
    public bool IsShown => tracking && squad is { IsDestroyed: false, hasActiveAgents: true } && squad.standard.IsAlive()
        && squad.upgradeManager.FindUpgrade<EvacuateAbility>() is not { evacuationState: EvacuationState.Completed };

    public static SceneObject Build()
    {
        var face = Portrait.Disc(Place.All(), default, Portrait.broadRing);
        var cell = new BattleHudIconCell
        {
            heroIcon = face.GetBelow<Portrait>(inactive: true)!, coolDownPicture = new Picture(),
            m_Count = Lettering.Name(Words.Plain(""), 36), countGround = Panels.Badge(rim: 4), group = new() { BlocksPointer = false },
        };
        cell.m_Count.SmallestSize = 16;
        cell.CoolDownImage = new("Ready", RectTransform.At(new(0, 1), new(58), new(-30, 22)))
        {
            new Animator(plan) { InRealTime = true },
            new RoundedBox { Radius = RoundedBox.Round, Colour = Palette.lamp, Line = 4, LineColour = Palette.ink, CatchesPointer = false },
            new SceneObject("Picture", Place.All(9)) { cell.coolDownPicture },
        };
        var foot = new RectTransform { AnchorMin = default, AnchorMax = Vector2.One, Pivot = new(0.5f, 0), SizeDelta = default };
        cell.picture = foot;
        return new("Face", new RectTransform { Pivot = new(0.5f, 0), SizeDelta = new(size) })
        {
            cell, cell.group,
            new SceneObject("Picture", foot)
            {
                face,
                new SceneObject("Count", RectTransform.At(new(1, 0), new(68, 52), new(24, -8)))
                {
                    cell.countGround, new SceneObject("Number", Place.All(6)) { cell.m_Count },
                },
            },
            cell.CoolDownImage,
        };
    }

    public void OnRemoved() { }

    public void OnReturned()
    {
        Object.Active = false;
        Forget();
    }

    void Forget()
    {
        foreach (var ability in watched) ability.cooldownReady -= ShowCooldownReady;
        watched.Clear();
        (squad, flag) = (null, null);
    }

    public void Setup(EnglishSquad squad)
    {
        Forget();
        (this.squad, tracking, shownCount, reach) = (squad, true, -1, 0);
        (offset, aside, way, wantedAt) = (new(0, BattleHudIconManager.IconOffsetFactor), default, 0, double.NegativeInfinity);
        if (squad.hero is not { harbinger: not null } hero)
        {
            LoggerHelper.Info("英雄小头像初始化失败");
            return;
        }
        heroIcon.Show(hero);
        group.Alpha = 1;
        (lastFoe, lastLoss) = (double.NegativeInfinity, double.NegativeInfinity);
        flag = squad.HeroAgent!.GetBelow<FlagMesh>(inactive: true);
        foreach (var upgrade in squad.upgradeManager)
            if (upgrade is ActiveAbility { abilityFrom: AbilitySource.SKILL or AbilitySource.ITEM } ability)
            {
                ability.cooldownReady += ShowCooldownReady;
                watched.Add(ability);
            }
        CoolDownImage.Active = false;
        Object.Active = true;
    }

    public void SetOffsetY(float value) => offset.Y = value;

    /// <summary>Shows an ability that can be used again. If there are several, only the last one is seen.</summary>
    void ShowCooldownReady(Sprite? picture)
    {
        if (!IsRunning || picture is null) return;
        coolDownPicture.Sprite = picture;
        CoolDownImage.Active = true;
        CoolDownImage.Get<Animator>()!.Play("CDBlink");
        blinking?.Stop();
        blinking = StartRoutine(HideCooldownLater());
    }

    IEnumerator HideCooldownLater()
    {
        yield return Wait.Seconds(blinkSeconds);
        CoolDownImage.Active = false;
    }

    /// <summary>Finds the place over the squad. A face whose squad is gone goes too, and doesn't come back.</summary>
    internal void Follow()
    {
        if (!IsRunning) return;
        if (!IsShown)
        {
            tracking = false;
            Object.Active = false;
            return;
        }
        ShowCount(squad!.agents.Count);
        Grow();
        flagArea = flag.Alive() is { } cloth ? AreaOf(cloth) : default;
        overSquad = wantedPlace = ((RectTransform)Transform).PlaceOver(squad.HeroAgent!.worldPosition, offset);
        if (flag.Alive() is { } raised)    // beside the cloth it would hang among the people
            wantedPlace = new(((RectTransform)Transform).PlaceOver(raised.Transform.Position, default).X,
                Math.Max(wantedPlace.Y, flagArea.Max.Y + overFlag * Scale));
        KeepBelowTopRow();
    }

    /// <summary>Chooses the nearest place over the squad where the face hides nobody, or else few.</summary>
    internal void KeepOffPeople(List<Vector2> crowd)
    {
        const float length = 1.2f, loyalty = 0.8f;    // in people who are hidden: a size further away, and another place than before
        if (!IsSeen) return;
        var (best, least) = (0, float.MaxValue);
        for (var i = 0; i < ways.Length; i++)
        {
            var cost = Hidden(i) + length * ways[i].Length() - (i == way ? loyalty : 0);
            if (cost < least) (best, least) = (i, cost);
        }
        way = best;
        wantedPlace += ways[way] * size * Scale;
        KeepBelowTopRow();

        int Hidden(int way)
        {
            const float half = size / 2, number = 24, person = 12;
            var foot = wantedPlace + ways[way] * size * Scale;
            Vector2 min = foot - new Vector2(half + person, person) * Scale,
                max = foot + new Vector2(half + number + person + reach, size + person) * Scale;
            var count = 0;
            foreach (var point in crowd)
                if (point.X > min.X && point.X < max.X && point.Y > min.Y && point.Y < max.Y) count++;
            return count;
        }
    }

    /// <summary>A full squad needs no attention. Its face stays small, so that one sees the island.</summary>
    void Grow()
    {
        var isFull = squad!.agents.Count >= squad.SquadSize && reach == 0 && !CoolDownImage.Active;
        var part = 1 - MathF.Exp(-growth * Time.RealDelta);
        picture.LocalScale = new(new Vector2(Maths.Lerp(picture.LocalScale.X, isFull ? smallest : 1, part)), 1);
        var (area, scale) = (((RectTransform)picture).GetWorldRect(), Transform.WorldScale.X);
        var hidesRaiders = SeeThrough.HidesRaiders((area with { Width = area.Width + reach * scale }).Grown(besideFace * scale));
        group.Alpha = Maths.Lerp(group.Alpha, MakesRoom(hidesRaiders) ? 0 : hidesRaiders ? thin : 1, part);
    }

    /// <summary>
    /// In a fight, and over one, only those faces are seen that have something to tell: whose squad is in danger, has just lost somebody,
    /// or is pointed at. For the others the flags say who is where.
    /// </summary>
    bool MakesRoom(bool hidesRaiders)
    {
        var hero = squad!.HeroAgent!.worldPosition;
        if (hidesRaiders || AgentQueries.AgentsInRadius(hero, fightReach, squad.faction.enemy).Count > 0) lastFoe = Time.Now;
        return Time.Now - lastFoe < memory && Time.Now - lastLoss > memory && shownCount > few
            && reach == 0 && !CoolDownImage.Active && !squad.hoverState.isActive;
    }

    Rect AreaOf(FlagMesh cloth)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in (ReadOnlySpan<Vector3>)[cloth.Transform.Position, cloth.upperEnd, cloth.lowerEnd])
        {
            var point = ((RectTransform)Transform).PlaceOver(corner, default);
            (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
        }
        return Rect.Between(min, max);
    }

    /// <summary>Lowers the wanted place of a face that the row at the upper edge of the screen would hide.</summary>
    internal void KeepBelowTopRow()
    {
        var edge = ((RectTransform)Object.Parent!.Transform).Rect.Max.Y;
        var highest = edge - topRow - size * Scale;
        if (overSquad.Y - offset.Y < edge) wantedPlace.Y = Math.Min(wantedPlace.Y, highest);
    }

    /// <summary>
    /// Goes a part of the way to the wanted place. The squad's own movement is followed at once. Over a squad that stands still, the face
    /// goes elsewhere only if its last place has not been wanted for a while. Else it would swing to and fro with the flags between which
    /// it only just fits.
    /// </summary>
    internal void Arrive(float part)
    {
        if (!IsRunning) return;
        var wanted = wantedPlace - overSquad;
        var isMoving = Vector2.Distance(overSquad, wasOver) > still * Time.RealDelta;
        if (isMoving || Vector2.Distance(wanted, goal) < near || Time.RealNow - wantedAt > patience)
            (goal, wantedAt) = (wanted, Time.RealNow);
        wasOver = overSquad;
        aside = Maths.Lerp(aside, goal, part);
        Transform.LocalPosition = (overSquad + aside).WithZ();
    }

    void ShowCount(int count)
    {
        if (count == shownCount) return;
        if (count < shownCount) lastLoss = Time.Now;
        shownCount = count;
        m_Count.Value = "×" + IntStringCache.GetNumber(count);
        (countGround.Colour, m_Count.Colour) = count <= fewest ? (Palette.ember, Palette.paper)
            : (Palette.ink, count <= few ? Palette.litLamp : Palette.paper);
    }
}

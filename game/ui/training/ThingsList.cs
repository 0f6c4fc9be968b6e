using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// All that the player has lying about, in a row beside the hero: keys, soup, gear, ribbons. A press tells what one is for.
/// </summary>
public sealed class ThingsList : Component
{
    public const float height = 116;
    const float size = 88, gap = 18;

    Rows<UpgradeToken> rows = null!;
    SceneObject row = null!;

    /// <summary>Told of the thing that the player wants to read about, as a row of ItemInfo.</summary>
    [NotCloned] public Action<int>? choose;

    public static SceneObject Build(RectTransform place, out ThingsList things)
    {
        const float room = 22;    // for rings, dots and numbers
        var made = things = new();
        var content = new RectTransform { AnchorMin = Vector2.Zero, AnchorMax = Vector2.UnitY, Pivot = new(0, 0.5f), SizeDelta = default };
        var row = new SceneObject("Row", content)
        {
            new RowLayout { Spacing = gap, Padding = new(room, 0, room, 0), Alignment = new(0, 0.5f) },
            new SizeFitter { FitsHeight = false },
        };
        made.row = row;
        made.rows = new(row, static () =>
        {
            var token = UpgradeToken.Make(size);
            token.Object.Add(new CanvasGroup());
            return token;
        });
        return new("Things", place)
        {
            made, new SceneObject("Window", Place.Within(-room, -room, -room, -room))
            {
                new RectMask(), new EmptyGraphic(), new ScrollView { Content = content, Vertical = false }, new UIMenuFocusScroller(), row,
            },
        };
    }

    /// <summary>Below the row is no paper into which it could fade, so at the ends each thing gets small and faint by itself.</summary>
    protected override void OnLateUpdate()
    {
        var window = (RectTransform)Transform;
        foreach (var thing in row.Children)
        {
            var aside = window.InverseTransformPoint(thing.Transform.Position).X - window.Rect.Centre.X;
            var seen = Math.Clamp(1 - (Math.Abs(aside) + (size - window.Size.X) / 2) / size, 0, 1);
            thing.Get<CanvasGroup>()!.Alpha = seen;
            thing.Transform.LocalScale = new(seen, seen, 1);
        }
    }

    /// <param name="hero">Who could use them.</param>
    /// <param name="chosen">The thing that the card tells of; 0 for none.</param>
    public void Show(PlayerData player, HarbingerData hero, int chosen)
    {
        var needsGear = hero.equip is null && SuperUpgradesManager.Instance.IsInLineup(hero.Uuid);
        rows.Show(Stacks(player.GetItemsSorted()).Index(), static stack => stack.Index, (token, stack) => token.Show(
            new(stack.Item.Id, stack.Item.icon, (int)stack.Item.count, isNews: needsGear && stack.Item.useType == ItemKind.Gear),
            stack.Item.Id == chosen, () => choose?.Invoke(stack.Item.Id)));
    }

    /// <summary>Only so many of a thing lie in one place. What needs more than one comes behind all else.</summary>
    internal static List<ItemData> Stacks(IReadOnlyCollection<ItemData> things)
    {
        var stacks = things.Where(static thing => thing.count > 0 && thing.count <= Most(thing)).ToList();
        foreach (var thing in things)
            if (thing.count > Most(thing))
                for (var left = thing.count; left > 0; left -= Most(thing))
                    stacks.Add(new(thing.Id, thing.Uuid, Math.Min(left, Most(thing))));
        return stacks;

        static int Most(ItemData thing) => Math.Max(thing.dumpCount, 1);
    }
}

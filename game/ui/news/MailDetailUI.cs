using System.Text.Json;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>One letter, what lies in it, and a button that takes that, or then throws the letter away.</summary>
public sealed class MailDetailUI : Component
{
    const float inset = 44, cell = 96, take = 246;

    /// <summary>How pale gifts are that were taken.</summary>
    const float taken = 0.42f;

    readonly Label titleText = Lettering.Name(default, 50, alignment: TextAlignment.MiddleLeft);
    readonly Label contentText = Lettering.Story(default, colour: Palette.ink);
    readonly Label receiveLabel = Lettering.Name(default, 46);
    readonly ControlLook look = new();
    readonly CanvasGroup giftsGroup = new();
    Prizes rewards = null!;

    public UIClickable button { get; private set; } = null!;

    /// <summary>The letter that is shown.</summary>
    public PlayerMail? mail { get; private set; }

    public bool leads { set => look.leads = value; }

    public static SceneObject Build(RectTransform place, Action<long> receive, Action<long> delete, out MailDetailUI detail)
    {
        var made = detail = new();
        var width = place.SizeDelta.X;
        var press = Controls.Control("Take", Place.AtBottomRight(0, inset, take, 104), made.look,
            () => (made.mail!.IsReceive ? delete : receive)(made.mail.Uuid),
            new SceneObject("Words", Place.Between(40, 40)) { made.receiveLabel });
        made.button = press.Get<UIClickable>()!;
        made.button.ignoresHaste = true;    // once the gifts are taken, it throws the letter away
        var strip = new RectTransform { AnchorMin = Vector2.Zero, AnchorMax = Vector2.UnitY, Pivot = new(0, 0.5f), SizeDelta = default };
        var view = new ScrollView { Content = strip, Vertical = false };
        const float side = BaseItemCell.groundInset;
        var gifts = Prizes.Build(strip, 56,
            new RowLayout { Padding = new(side, 0, side, 0), Spacing = 2 * side + 14, Alignment = new(0, 0.5f) }, out made.rewards,
            haveCells: true);
        gifts.Add(made.giftsGroup);
        gifts.Add(new SizeFitter { FitsHeight = false });
        return new("Letter", place)
        {
            made, new SceneObject("Title", Place.At(0, 36, width, 70)) { made.titleText },
            new SceneObject("Content", Place.Within(0, 118, 0, 156)) { made.contentText }, press,
            new SceneObject("Gifts", Place.AtBottom(0, inset + 4, width - take - 24, cell))
            {
                new RectMask(), new EmptyGraphic(), view, new UIMenuFocusScroller(), gifts, ScrollFade.Build(view),
            },
        };
    }

    public void Show(PlayerMail? letter)
    {
        Object.Active = letter is not null;
        if ((mail = letter) is null) return;
        titleText.words = Words.Plain(InPlayersLanguage(mail.Title));
        contentText.words = Words.Plain(InPlayersLanguage(mail.Content));
        receiveLabel.words = mail.IsReceive ? "PlayerSettings/MailBox/Delete" : "PlayerSettings/MailBox/Receive";
        giftsGroup.Alpha = mail.IsReceive ? taken : 1;    // the player can still look up what it brought
        rewards.Show((mail.RewardList?.Reward ?? [])
            .Select(static gift => ShowResData.Create(new Thing(gift.Type, gift.Id, gift.RewardCount))));
    }

    /// <summary>
    /// The words of a letter. Those that every player gets are texts of the game. Others can come as a list with an "id" and a "content"
    /// for each language, of which the first one serves all that are missing, or as plain words.
    /// </summary>
    public static string InPlayersLanguage(string text)
    {
        if (LocalizationHelpers.HasText(text)) return LocalizationHelpers.Translate(text);
        if (!text.StartsWith('[')) return text;
        var language = (int)LanguageSettings.CurrentLanguage;
        try
        {
            var texts = JsonDocument.Parse(text).RootElement.EnumerateArray().ToList();
            var said = texts.FindLast(one => one.GetProperty("id").ToString() == $"{language}");
            if (said.ValueKind == JsonValueKind.Undefined) said = texts.FirstOrDefault();
            return said.ValueKind == JsonValueKind.Undefined ? "" : said.GetProperty("content").ToString();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or KeyNotFoundException)
        {
            return text;
        }
    }
}

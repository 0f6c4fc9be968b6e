namespace Varnhold.Skerrywar.UI;

/// <summary>Whose account is played, and what belongs to it: letters, gift words, and ways to reach the people who made the game.</summary>
public sealed class PlayerSettingsUI : Component
{
    const float factHeight = 64;

    readonly Label id = Fact(), version = Fact(), clock = Fact();
    readonly SceneObject news = Marks.News(RectTransform.At(new(1, 1), new(36), new(-12, -6)));
    double nextRefresh;

    /// <summary>The gift word that brought nothing: the player may have mistyped a letter.</summary>
    static string refusedCode = "";

    public static void Fill(SettingsMenu menu, Transform page)
    {
        var account = page.Object.Add(new PlayerSettingsUI());
        page.Object.Add(Row("SETTINGS/ACCOUNT/ID", account.id));
        page.Object.Add(Row("SETTINGS/ACCOUNT/VERSION", account.version));
        page.Object.Add(Row(default, account.clock));
        page.Object.Add(new SceneObject("Gap", new RectTransform { SizeDelta = new(Widgets.row.X, factHeight / 2) }));
        Add("LETTERS/TITLE", OpenLetters).Object.Add(account.news);
        Add("SETTINGS/ACCOUNT/GIFT_CODE", AskForGiftCode);
        if (Setting(ClientConstants.CONFIG_OF_LETTER_ADDRESS) is { Length: > 0 } address)
            Add("SETTINGS/ACCOUNT/WRITE", () => WebLink.Open(LetterTo(address, account.version.Value, account.id.Value)));
        AddPage("SETTINGS/ACCOUNT/NEWS", ClientConstants.CONFIG_OF_NEWS_PAGE);
        AddPage("SETTINGS/ACCOUNT/PRIVACY", ClientConstants.CONFIG_OF_PRIVACY_PAGE);
        AddPage("SETTINGS/ACCOUNT/TERMS", ClientConstants.CONFIG_OF_TERMS_PAGE);

        ButtonWidget Add(Words words, Func<bool> press) => menu.AddButtonRow(page, words, press);

        void AddPage(Words words, string key)
        {
            if (Setting(key) is { Length: > 0 } address) Add(words, () => WebLink.Open(address));
        }
    }

    static string Setting(string key) => ConfigReader.Instance.GetValue(ClientConstants.SETTING, key);

    static Label Fact() => Lettering.Name(Words.Plain(""), 38, alignment: TextAlignment.MiddleRight);

    static SceneObject Row(Words words, Label value) => new("Fact", new RectTransform { SizeDelta = new(Widgets.row.X, factHeight) })
    {
        new SceneObject("Words", Place.At(0, 0, 300, factHeight)) { Lettering.Plain(words) },
        new SceneObject("Value", Place.Between(words == default ? 0 : 310, 0)) { value },
    };

    /// <summary>The address of a letter that already says whose it is.</summary>
    internal static string LetterTo(string address, string version, string account)
    {
        var about = $"Version:{version} User:{account}";
        var subject = $"{LocalizationHelpers.Translate("EmailToUs/Title")} {about}";
        return $"mailto:{address}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(about + "\r\n\r\n")}";
    }

    static bool OpenLetters()
    {
        SettingsMenu.instance.CloseMenu();
        NewsMenu.instance.OpenMenu();
        return true;
    }

    static bool AskForGiftCode()
    {
        ModalOverlay.Get().Prompt("SETTINGS/ACCOUNT/GIFT_CODE", "SETTINGS/ACCOUNT/GIFT_CODE_TEXT", "SETTINGS/ACCOUNT/GIFT_CODE_HINT",
            static code =>
            {
                if (string.IsNullOrWhiteSpace(code)) return false;
                refusedCode = code.Trim();
                new GiftCodeCommand(refusedCode) { callback = static _ => refusedCode = "" }.Send();
                return true;
            }, withCancel: true, refusedCode);
        return true;
    }

    protected override void OnCreate()
    {
        RedPointSystem.Instance.Register(RedPointSlot.PlayerSettingUIMilboxBtn, news);
        RedPointSystem.Instance.Watch(RedPointCondition.HasNewUnreadMail, RedPointSlot.PlayerSettingUIMilboxBtn,
            static () => DataManager.Player!.mail.HasUnreceivedMail());
    }

    protected override void OnEnable() => nextRefresh = 0;

    protected override void OnUpdate()
    {
        if (Time.RealNow < nextRefresh) return;
        nextRefresh = Time.RealNow + 1;
        id.words = Words.Plain(AccountManager.Instance.Current?.aid ?? "");
        version.words = Words.Plain(LoginHub.Version);
        var now = DataManager.TryGetServerNow(out var ms) ? DateTimeOffset.FromUnixTimeMilliseconds(ms) : DateTimeOffset.Now;
        var time = now.ToString("g", System.Globalization.CultureInfo.GetCultureInfo(LocalizationHelpers.CurrentCulture));
        clock.words = Words.Plain($"{time} {LocalizationHelpers.Translate("PlayerSettings/Time")}");
    }
}

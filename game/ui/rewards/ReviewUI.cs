using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The request for a review, where the game is offered, and the thanks for it. One button first opens that page, then takes the thanks.
/// </summary>
public sealed class ReviewUI : PlayerScreen
{
    const float width = 1000, height = 640;

    readonly OneRequest request = new();
    Prizes thanks = null!;
    UIClickable button = null!;
    Label words = null!;
    bool hasSeenPage;

    /// <summary>Whether nobody is to be asked: the player has answered already, or this copy of the game has no such page.</summary>
    public static bool IsReviewSuppressed =>
        StoredPreferences.GetInt(PlayerPrefKey.Review) == 1 || Setting(ClientConstants.CONFIG_OF_GOOGLE_REVIEW) == "1";

    static ReviewUI() => SignInUIContainer.canBeReviewed += OfferReview;

    static void OfferReview()
    {
        if (!IsReviewSuppressed) ReviewUI.instance.OpenMenu();
    }

    static string Setting(string key) => ConfigReader.Instance.GetValue(ClientConstants.SETTING, key);

    public static SceneObject Build()
    {
        var menu = new ReviewUI { beginsAtLamp = true };
        var prizes = Prizes.Build(Place.InMiddle(width - 200, 100, -25), 100, new RowLayout { Spacing = 60, Alignment = new(0.5f) },
            out menu.thanks, haveCells: true);
        var confirm = Controls.Button("Review", Place.InMiddle(460, 112, -200), "UI/Rate/Button", menu.Confirm, leads: true);
        (menu.button, menu.words) = (confirm.Get<UIClickable>()!, confirm.GetBelow<Label>(inactive: true)!);
        return Screens.Dialog("Review", menu, new(width, height),
            Panels.Heading(Lettering.Name("RATING/TITLE", Lettering.islandName), Lettering.Story("RATING/TEXT")), prizes, confirm);
    }

    protected override void Show(PlayerData player)
    {
        thanks.Show(RewardManager.ThingsIn(ConfigInfo.Of(Proto.Setting.ThanksForReview)));
        words.words = hasSeenPage ? "BUTTONS/Common/Claim" : "UI/Rate/Button";
    }

    void Confirm()
    {
        if (hasSeenPage)
        {
            request.Send(new GetEvaluateRewardCommand { callback = _ => CloseMenu() });
            return;
        }
        if (Setting(ClientConstants.CONFIG_OF_STORE_PAGE) is not "" and var page) GameUtils.OpenUrl(page);
        hasSeenPage = true;
        Refresh();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        button.disabled = request.isUnderWay;
    }
}

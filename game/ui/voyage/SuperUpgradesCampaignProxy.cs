namespace Varnhold.Skerrywar.UI;

/// <summary>
/// What the heroes of a voyage learn between its battles, and what was found for them. They pay with the coins of that voyage, of which the
/// server knows nothing.
/// </summary>
public sealed class SuperUpgradesCampaignProxy(CampaignSave save)
{
    internal static readonly AudioEventReference insufficientSound = "UI/Upgrade/Insufficient";

    /// <summary>The proxy of the voyage that is under way.</summary>
    public static SuperUpgradesCampaignProxy Current => new(Profile.campaign!);

    /// <summary>All who have joined, also those who fell, by their numbers.</summary>
    public List<HeroDefinition> heroes => [.. save.heroes.Where(static hero => hero.recruited).OrderBy(static hero => hero.id)];

    public Wallet wallet => save.wallet;

    /// <summary>Things that were found, and that nobody has yet.</summary>
    public List<SerializableHeroUpgrade> inventory => save.inventory;

    /// <summary>Whether a hero could have a level of something, if there are enough coins. Gear has to be found first.</summary>
    public bool IsOpen(HeroDefinition hero, HeroUpgradeDefinition definition, int level) =>
        !save.gameOver && definition.CanPurchaseLevel(hero, level) && (!IsFound(definition, level) || Find(definition) is not null);

    public bool CanBuy(HeroDefinition hero, HeroUpgradeDefinition definition, int level) =>
        IsOpen(hero, definition, level) && hero.GetPrice(definition, level) <= wallet.Balance;

    /// <summary>Whether there is anything that a hero could have now.</summary>
    public bool HasAffordableUpgrade(HeroDefinition hero) => !save.gameOver
        && (hero.CheapestUpgradeCost() <= wallet.Balance || inventory.Exists(found => found.definition.CanPurchaseLevel(hero, 0)));

    /// <summary>Buys a level for a hero, or gives him what was found. What he can't have is heard, and changes nothing.</summary>
    public bool Buy(HeroDefinition hero, HeroUpgradeDefinition definition, int level)
    {
        if (!IsOpen(hero, definition, level))
        {
            UiSounds.Post(UiSounds.error);
            return false;
        }
        if (!hero.BuyUpgrade(definition, level, wallet))
        {
            AudioEventWrapper.PostEvent(insufficientSound);
            return false;
        }
        if (IsFound(definition, level)) RemoveFromInventory(definition);
        save.crew.Find(member => member.id == hero.id)!.Strengthen();
        Profile.AddToMetaInventory(definition, level, Profile.user.inventory.IsStarting(definition));
        Profile.SaveVoyage(atCheckpoint: false);
        Profile.SaveUserSave();
        AudioEventWrapper.PostEvent(definition.uiPurchaseAudioId);
        return true;
    }

    /// <summary>Whether a level is a thing from an island, and not a lesson.</summary>
    static bool IsFound(HeroUpgradeDefinition definition, int level) =>
        level == 0 && definition.typeEnum is (HeroUpgradeTypeEnum.Item or HeroUpgradeTypeEnum.Consumable);

    SerializableHeroUpgrade? Find(HeroUpgradeDefinition definition) => inventory.Find(found => found.definition == definition);

    /// <summary>Takes one of a thing away.</summary>
    public void RemoveFromInventory(HeroUpgradeDefinition definition)
    {
        if (Find(definition) is { } found) inventory.Remove(found);
    }
}

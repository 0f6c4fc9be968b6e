namespace Varnhold.Skerrywar.UI;

/// <summary>A screen about what the player is and has. It stays right while it is open, whatever the server says.</summary>
public abstract class PlayerScreen : UIScreen
{
    int seen;

    /// <summary>Shows the player's records as they are now.</summary>
    protected abstract void Show(PlayerData player);

    /// <summary>Shows the records anew, after the player has chosen something else to look at.</summary>
    protected void Refresh()
    {
        seen = DataManager.changes;
        if (DataManager.Player is { } player) Show(player);
    }

    public override void OpenMenu()
    {
        Refresh();
        base.OpenMenu();
    }

    protected override void OnUpdate()
    {
        if (isOpen && seen != DataManager.changes) Refresh();
    }
}

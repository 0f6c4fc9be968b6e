namespace Varnhold.Skerrywar;

/// <summary>Whether the player has paused the battle.</summary>
public sealed class LevelPauser : Singleton<LevelPauser>
{
    public event Action<bool>? pausedChanged;

    public bool paused { get; private set; }

    public void SetPaused(bool value)
    {
        if (paused == value) return;
        paused = value;
        pausedChanged?.Invoke(value);
    }
}

namespace Varnhold.Skerrywar;

/// <summary>A social network: it knows who plays, takes what he wants to share, and counts what the game tells it.</summary>
/// <remarks>It answers each question once, on the main thread.</remarks>
public abstract class SocialNetwork
{
    /// <summary>What a network gives a player to prove who he is.</summary>
    public sealed record Pass(string token, string userId, IReadOnlyList<string> permissions);

    public bool isInitialised { get; protected set; }

    /// <summary>The pass of who plays; none while nobody has signed in to the network.</summary>
    public Pass? pass { get; protected set; }

    /// <param name="applicationId">The name under which the network knows the game.</param>
    public abstract void Init(string applicationId, Action onDone);

    /// <summary>Hears that somebody has the game before him.</summary>
    public virtual void ActivateApp() { }

    public abstract void LogEvent(string name, IReadOnlyDictionary<string, object>? parameters);

    /// <summary>Lets the player sign in. Afterwards he has a pass, unless he has thought better of it.</summary>
    public virtual void LogIn(IReadOnlyList<string> permissions, Action onDone) => onDone();

    /// <param name="onDone">Told what has kept the player from sharing, or null.</param>
    public abstract void ShareLink(string address, string title, string description, string picture, Action<string?> onDone);

    /// <summary>Lets the player ask friends to join him.</summary>
    /// <param name="onDone">Told in JSON whom he has asked, or null.</param>
    public abstract void AskFriends(string message, Action<string?> onDone);
}

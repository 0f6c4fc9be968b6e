namespace Varnhold.Skerrywar.Server;

/// <summary>Why a command is not done. The game has a text for each in ErrorCodeInfo.</summary>
enum Reason
{
    Failed = 1,
    NotOwned = 2,
    IslandClosed = 3,
    TooLittle = 8,
    TopLevel = 9,
    HeroNotReady = 10,
    ChestNotFree = 11,
    TakenAlready = 12,
    WrongGiftWord = 13,
    NothingToTake = 39,
    NoFilm = 40,
    NoBread = 51,
    TooFewStars = 63,

    /// <summary>A fault of the server. The game logs it and shows nothing.</summary>
    Unexpected = 5002,

    /// <summary>The network has not confirmed the film yet. The game asks again.</summary>
    FilmNotSeen = 10003,
}

/// <summary>Ends a command that may not be done. Nothing that it has changed so far stays.</summary>
sealed class Refusal(Reason reason) : Exception(reason.ToString())
{
    public Reason reason { get; } = reason;
}

using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>What the player reads about something that a hero is or has, and what he can do about it.</summary>
public sealed record Lesson(Words title, Words story)
{
    /// <summary>A value now, and after the lesson. Without a lesson it stays.</summary>
    /// <param name="icon">A sign for what it is, if there is one.</param>
    public readonly record struct Change(Words what, string now, string? next = null, string? icon = null);

    /// <summary>One of several things to choose from: a class, or something that the player owns.</summary>
    /// <param name="isMark">Whether the picture is a plain sign, which is drawn in ink.</param>
    /// <param name="isNews">Whether the hero could have it now, and needs it.</param>
    /// <param name="isDear">Whether it can't be paid.</param>
    /// <param name="price">In coins; 0 if it takes none.</param>
    public readonly record struct Choice(int number, string picture, int count = 0, bool isMark = false, bool isNews = false,
        bool isDear = false, int price = 0);

    /// <summary>Something that a hero is good at: its name, what it does, and from when on.</summary>
    public readonly record struct Trait(Words name, Words text, Words wakes);

    /// <summary>What kind of thing it is, where the title doesn't tell.</summary>
    public Words? type { get; init; }

    /// <summary>What the next level does, if anybody has written about it.</summary>
    public Words? next { get; init; }

    public IReadOnlyList<Trait> traits { get; init; } = [];

    /// <summary>The level so far; 0 for what has none.</summary>
    public int level { get; init; }

    public IReadOnlyList<Change> changes { get; init; } = [];

    public IReadOnlyList<Choice> choices { get; init; } = [];

    /// <summary>Kinds of raiders, each with a number unless that is 0.</summary>
    public IReadOnlyList<(int kind, int count)> raiders { get; init; } = [];

    /// <summary>What the raiders are there for.</summary>
    public Words raidersTitle { get; init; }

    /// <summary>Words on the button.</summary>
    public Words action { get; init; } = "BUTTONS/Common/Upgrade";

    /// <summary>Null if there is nothing to learn or to use.</summary>
    public Thing[]? price { get; init; }

    /// <summary>The share of the price that the hero saves.</summary>
    public float discount { get; init; }

    /// <summary>What has to be done before, if anything.</summary>
    public Words? obstacle { get; init; }

    /// <summary>What is worth knowing before, and hinders nobody.</summary>
    public Words? hint { get; init; }

    /// <summary>A question to be answered first, if anything is lost.</summary>
    public Words? doubt { get; init; }

    /// <summary>Leads to the screen where the thing is used, if that is elsewhere.</summary>
    public Action? visit { get; init; }

    /// <summary>Makes the command for it.</summary>
    public Func<GameCommand>? learn { get; init; }

    /// <summary>The film that does it in place of a command.</summary>
    public Film? film { get; init; }

    /// <summary>The thing that it is about, as a row of ItemInfo; 0 for none.</summary>
    public int thing { get; init; }
}

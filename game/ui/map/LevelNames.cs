using Proto;

namespace Varnhold.Skerrywar.UI;

/// <summary>What players call the islands of the chapters.</summary>
public static class LevelNames
{
    /// <summary>Lets a number with a hyphen be read from the left, also where words are read from the right.</summary>
    const string fromTheLeft = "\u200E";

    extension(LevelInfoItem level)
    {
        /// <summary>"4-5" for the fifth island of the fourth chapter.</summary>
        public string Number =>
            (LocalizationHelpers.IsRightToLeft ? fromTheLeft : "") + $"{level.ChapterBigIndex}-{level.ChapterSmallIndex}";

        /// <summary>The island's name, or its number while its chapter isn't known.</summary>
        public Words Name => Profile.campaign?.levelStates.Find(state => state.StoryID == level.number) is { nameTerm.Length: > 0 } known
            ? known.nameTerm : Words.Plain(level.Number);
    }
}

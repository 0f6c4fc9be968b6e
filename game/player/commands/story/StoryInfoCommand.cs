using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Asks what the villages have saved for the player, and how many battles he has skipped today.</summary>
public sealed class StoryInfoCommand() : ReplyCommand<GetStoryInfoResponse>("story.info");

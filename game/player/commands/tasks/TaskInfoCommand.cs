using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Asks for the tasks on the board.</summary>
public sealed class TaskInfoCommand() : ReplyCommand<GetTaskInfoResponse>("task.info");

namespace Varnhold.Skerrywar;

/// <summary>How much a line in the log matters. The bits combine into the mask of what is written.</summary>
[Flags]
public enum LogLevel
{
    NONE = 0,
    DEBUG = 1,
    INFO = 2,
    WARNING = 4,
    ERROR = 8,
    EXCEPT = 16,
    CRITICAL = 32,
}

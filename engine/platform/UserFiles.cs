namespace Engine;

/// <summary>Where the program keeps what belongs to its user.</summary>
public static class UserFiles
{
    /// <summary>
    /// The user's folder, named after the program. It may not exist, nor the one above it: whoever writes into it first has to create it.
    /// </summary>
    public static string Folder { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            AppDomain.CurrentDomain.FriendlyName);

    /// <summary>Whether the disk with the user's folder is as good as full.</summary>
    public static bool HaveNoRoom => FreeBytes(Folder) < 4 << 20;

    /// <summary>How many bytes still fit on the disk that holds a folder, also if the folder is yet to be created.</summary>
    public static long FreeBytes(string folder)
    {
        var existing = Path.GetFullPath(folder);
        while (!Directory.Exists(existing) && Path.GetDirectoryName(existing) is { } above) existing = above;
        return new DriveInfo(existing).AvailableFreeSpace;
    }
}

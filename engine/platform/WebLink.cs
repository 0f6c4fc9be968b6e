using SDL;

namespace Engine;

/// <summary>Addresses that the user's browser or mail program opens.</summary>
public static class WebLink
{
    /// <summary>Opens a web page, or a new mail for a "mailto:" address. Blanks and line breaks may stand in it as they are.</summary>
    /// <returns>False, with a line in the log, for anything else and when the system has no program for it.</returns>
    public static bool Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https" or "mailto"))
        {
            Log.Warning($"\"{address}\" is no address of a web page or a mail");
            return false;
        }
        // This hands the address to the system as it is; no shell gets to read it.
        if (SDL3.SDL_OpenURL(uri.AbsoluteUri)) return true;
        Log.Error($"Can't open {uri.AbsoluteUri}: {SDL3.SDL_GetError()}");
        return false;
    }
}

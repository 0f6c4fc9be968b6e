using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The system's sound device, which asks for the mix on a thread of its own.</summary>
static unsafe class Speakers
{
    static SDL_AudioStream* stream;

    public static bool AreOpen => stream is not null;

    public static void Open()
    {
        if (AreOpen) return;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            Log.Warning($"The game goes on without sound: {SDL_GetError()}");
            return;
        }
        var spec = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = SoundSample.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Feed, 0);
        if (AreOpen && SDL_ResumeAudioStreamDevice(stream)) return;
        Log.Warning($"The game goes on without sound: {SDL_GetError()}");
        Leave();
    }

    public static void Close()
    {
        if (AreOpen) Leave();
    }

    /// <summary>Returns once the mixing thread is out of our code.</summary>
    static void Leave()
    {
        if (AreOpen) SDL_DestroyAudioStream(stream);
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(nint data, SDL_AudioStream* asking, int bytes, int total)
    {
        const int size = MixBlock.Frames * 2 * sizeof(float);
        var block = stackalloc float[MixBlock.Frames * 2];
        try
        {
            for (; bytes > 0; bytes -= size)
            {
                Mixer.Mix(new(block, MixBlock.Frames * 2));
                SDL_PutAudioStreamData(asking, (nint)block, size);
            }
        }
        catch (Exception e) { Log.Exception(e, "Mixing sounds"); }   // an exception that left this method would end the program
    }
}

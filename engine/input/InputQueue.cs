using SDL;

namespace Engine;

/// <summary>The devices' part in a frame: events since the last one, then the callbacks that hang on them.</summary>
static class InputQueue
{
    public static void Handle(in SDL_Event e) { }

    public static void Deliver() { }
}

namespace Engine;

/// <summary>Lists for a short walk, handed out and taken back so that nothing is allocated.</summary>
static class Lists<T>
{
    [ThreadStatic] static Stack<List<T>>? free;

    public static List<T> Take() => free is { Count: > 0 } ? free.Pop() : new List<T>(32);

    public static void Return(List<T> list)
    {
        list.Clear();
        (free ??= new()).Push(list);
    }
}

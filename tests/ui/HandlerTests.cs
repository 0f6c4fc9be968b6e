using System.Reflection;
using Varnhold.Skerrywar;

namespace Tests.UI;

public sealed class HandlerTests
{
    const BindingFlags shared = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>A handler that stays behind would keep its whole menu in memory, and act on things that are gone.</summary>
    [Fact]
    public void What_is_destroyed_no_longer_listens_to_events_of_the_whole_game()
    {
        using var play = Play.OnIsland(level: 0);
        IslandGameplayManager.Instance.squadSelector.SelectIndex(0);
        play.Seconds(0.5);
        var listeners = Listeners().ToList();
        Assert.Contains("InputHelpers.OnInputTypeChanged: UIPointerReceiver", listeners);
        Scenes.Clear();
        Assert.Empty(Listeners());
    }

    /// <summary>All components that listen to events of a type rather than of an object.</summary>
    static IEnumerable<string> Listeners() =>
        from type in typeof(IslandGameplayManager).Assembly.GetTypes().Concat(typeof(SceneObject).Assembly.GetTypes())
        where !type.ContainsGenericParameters
        from news in type.GetEvents(shared)
        from handler in (type.GetField(news.Name, shared)?.GetValue(null) as Delegate)?.GetInvocationList() ?? []
        where OwnerOf(handler.Target) is not null
        select $"{type.Name}.{news.Name}: {OwnerOf(handler.Target)!.GetType().Name}";

    /// <summary>The component whose method it is, or the one that a lambda has caught.</summary>
    static Component? OwnerOf(object? target) => target as Component
        ?? target?.GetType().GetFields().Select(field => field.GetValue(target)).OfType<Component>().FirstOrDefault();
}

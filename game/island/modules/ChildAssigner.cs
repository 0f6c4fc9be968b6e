namespace Varnhold;

/// <summary>Holds things that were placed among the modules of the library, and gives each to the module in which it stands.</summary>
public sealed class ChildAssigner : ModuleProcessor
{
    public override void ProcessModules(Module[] modules)
    {
        for (var i = Object.Children.Count - 1; i >= 0; i--)
        {
            var child = Object.Children[i];
            var place = child.Transform.Position;
            if (Array.FindLast(modules, m => m.HasCellAt(place)) is { } owner) child.SetParent(owner.Object, keepWorldPose: true);
        }
    }
}

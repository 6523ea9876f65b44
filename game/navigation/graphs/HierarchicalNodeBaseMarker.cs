namespace WrackleGame;

/// <summary>The root of the construction graph: one in a scene, deep under the town, where nobody takes it for a place.</summary>
public sealed class HierarchicalNodeBaseMarker : HierarchicalNodeMarker
{
    // It has neither a parent nor children to find, and the graph manager removes its node.
    protected override void OnCreated() { }

    protected override void OnDestroyed() { }
}

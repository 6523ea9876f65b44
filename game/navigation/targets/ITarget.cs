using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Anything that has a place in a graph.</summary>
public interface IPathfindingNodeProvider
{
    Transform? Transform { get; }

    /// <summary>The node that the navigator heads for to get here. Town queries ask without one.</summary>
    PathfindingNode? ReturnPathfindingNode(Navigator? navigator);
}

/// <summary>Anything that a navigator can head for.</summary>
public interface ITarget : IPathfindingNodeProvider, IAlive
{
    Graph.Type GraphType { get; }

    Vector3 Position { get; }

    /// <summary>A navigator has arrived when it is nearer to <see cref="Position"/> than this plus its own radius.</summary>
    float Range { get; }

    SceneObject? SceneObject { get; }

    string Name { get; }

    string Tag { get; }

    /// <summary>A path starts heading here.</summary>
    void AddQueuedPath(NavigatorPathBase queuedPath);

    void RemoveQueuedPath(NavigatorPathBase queuedPath);

    /// <summary>What a navigator should really head for.</summary>
    ITarget ReturnTarget();

    /// <summary>The point to steer to.</summary>
    Vector3 ReturnPosition();
}

public static class TargetExtensions
{
    public static bool IsNull([NotNullWhen(false)] this ITarget? target) => !target.Exists();

    [OnlyAlive]
    public static T? FindComponent<T>(this ITarget target) where T : class => target.SceneObject.OrNull()?.Get<T>();

    [OnlyAlive]
    public static T? FindComponentInParent<T>(this ITarget target) where T : class =>
        target.SceneObject.OrNull()?.GetInParents<T>();
}

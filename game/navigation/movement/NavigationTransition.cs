using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A hop from one graph to another, such as the climb onto a deck: authored once, and copied for every hop.</summary>
public sealed class NavigationTransition
{
    public enum TransitionType { Teleport, Arc, Linear, Cubic }

    [Authored] public TransitionType Type;
    [Authored] public Graph.Type StartingGraph = Graph.Type.WaterSurface;
    /// <summary>Exactly the graph of the next node.</summary>
    [Authored] public Graph.Type TargetGraph = Graph.Type.Constructions;
    /// <summary>It ends at a place fixed at its start, instead of following a node that floats.</summary>
    [Authored] public bool ApplyOffsetToTargetPosition;
    [Authored] public Vector3 TargetPositionOffset;
    /// <summary>It starts at most this far from the node.</summary>
    [Authored] public float ThresholdDistance = 5;
    [Authored] public float Duration = 0.5f;
    /// <summary>How high an arc rises.</summary>
    [Authored] public float Height = 2.4f;
    [Authored] public bool LookAtTarget;
    /// <summary>The bend of a cubic hop.</summary>
    [Authored] public Vector3 Curvature;
    /// <summary>The progress of a cubic hop.</summary>
    [Authored] public Curve? AnimationCurve;

    Vector3 _targetPosition;

    public float TimePassed { get; private set; }

    public Vector3 StartPosition { get; private set; }

    public PathfindingNode TargetNode { get; private set; } = null!;

    public Vector3 TargetPosition => ApplyOffsetToTargetPosition ? _targetPosition : TargetNode.RootPosition;

    public bool IsCompleted => Duration <= TimePassed;

    public bool TryGetInstance(
        [NotNullWhen(true)] out NavigationTransition? navigationTransition, Navigator navigator, PathfindingNode targetNode)
    {
        navigationTransition = null;
        if (!navigator.IsOnGraph(StartingGraph) || targetNode.Graph.GraphType != TargetGraph) return false;
        if (Vector3.Distance(navigator.Position, targetNode.RootPosition) > ThresholdDistance) return false;
        navigationTransition = (NavigationTransition)MemberwiseClone();
        navigationTransition.StartPosition = navigator.Position;
        navigationTransition.TargetNode = targetNode;
        navigationTransition._targetPosition = targetNode.RootPosition + TargetPositionOffset;
        return true;
    }

    public void Progress(Transform transform, float rotationSpeed, float deltaTime)
    {
        TimePassed += deltaTime;
        var progress = IsCompleted ? 1 : TimePassed / Duration;
        transform.Position = ReturnLerpedPosition(progress);
        if (!LookAtTarget || Type == TransitionType.Teleport) return;

        var isCubic = Type == TransitionType.Cubic;
        var heading = (isCubic ? CubicAt(progress).Derivative : TargetPosition - StartPosition).Leveled();
        if (heading.Near(Vector3.Zero)) return;
        var wanted = Angles.LookRotation(heading);
        transform.Rotation = isCubic ? wanted : Angles.TurnTowards(transform.Rotation, wanted, rotationSpeed * deltaTime);
    }

    public void FastForward(Transform transform)
    {
        TimePassed = Duration;
        transform.Position = TargetPosition;
    }

    public Vector3 ReturnLerpedPosition(float progress) => Type switch
    {
        TransitionType.Arc => AnimationTween.SphericalPositionLerp(StartPosition, TargetPosition, progress, Height),
        TransitionType.Linear => AnimationTween.LinearPositionLerp(StartPosition, TargetPosition, progress),
        TransitionType.Cubic => CubicAt(progress).Position,
        _ => TargetPosition,
    };

    AnimationTween.Cubic CubicAt(float progress) =>
        AnimationTween.CubicLerp(StartPosition, TargetPosition, progress, Curvature, AnimationCurve!);
}

namespace WrackleGame;

/// <summary>A stored placement, such as that of a slot where things are put. Angles are in degrees.</summary>
public struct TransformData(Vector3 position, Vector3 rotation, Vector3 scale)
{
    [Authored] public Vector3 Position = position;
    [Authored] public Vector3 Rotation = rotation;
    [Authored] public Vector3 Scale = scale;

    public TransformData() : this(Vector3.Zero, Vector3.Zero, Vector3.One) { }

    /// <summary>Where the transform stands in the world.</summary>
    public TransformData(Transform transform) : this(transform.Position, transform.Rotation.Euler(), transform.LocalScale) { }

    public readonly void Apply(Transform transform)
    {
        transform.SetLocalPose(Position, Angles.FromEuler(Rotation));
        transform.LocalScale = Scale;
    }
}

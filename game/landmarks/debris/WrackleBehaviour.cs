using System.Collections;

namespace WrackleGame;

/// <summary>A piece of debris in the scene. Pieces come from the <see cref="WracklePool"/> and go back to it.</summary>
public abstract class WrackleBehaviour : SceneBehaviour
{
    const float HighestArc = 0.49f;

    WaveRider? _rider;

    public WrackleProperties Properties { get; private set; } = null!;
    public int VisualPrefabIndex { get; private set; }
    public VisualPrefab VisualPrefab { get; private set; } = null!;
    public bool Pooled { get; private set; }

    /// <summary>Its last item was taken, and it is back in the pool.</summary>
    public Signal OnSalvage { get; } = new();

    /// <summary>Drifters can reach it and take it; otherwise it is only there to be seen.</summary>
    public abstract bool Interactable { get; }

    /// <summary>It has no body, and takes its height from the waves.</summary>
    protected virtual bool RidesWaves => false;

    protected WaveRider? Rider => RidesWaves ? _rider ??= new(Transform, VisualPrefab.Transform) : null;

    public virtual bool Initialize(WrackleProperties? properties, int visualPrefabIndex)
    {
        if (properties is null)
        {
            Log.Error($"No wrackle properties set for {Name}.", this);
            return false;
        }
        (Properties, VisualPrefabIndex, Pooled) = (properties, visualPrefabIndex, false);
        InitializeVisual(removeCollider: !Interactable);
        Rider?.Start();
        return true;
    }

    public abstract void InitializeComposition(CompositionInventory composition);

    /// <summary>The share of its items that is left.</summary>
    public abstract float ReturnCompositionProgress();

    public abstract void Throw(ThrowProperties throwProperties);

    public void UpdatePositionAndRotation(Vector3 position, Quaternion rotation) =>
        (Transform.Position, Transform.Rotation) = (position, rotation);

    public virtual void Activate(Vector3 position, Transform? parent)
    {
        Transform.SetParent(parent);
        Transform.Position = position;
        Pooled = false;
        Rider?.Start();
    }

    public virtual void Deactivate()
    {
        Transform.SetParent(WracklePool.PooledParent);
        Pooled = true;
        Rider?.Stop();
    }

    /// <summary>Flies in an arc, after a target that may move, and grows or shrinks on the way.</summary>
    protected IEnumerator ThrowMovement(ThrowProperties flight)
    {
        var start = Transform.Position;
        var target = flight.TargetPosition;
        var height = float.MaxValue;
        var (from, to) = flight.ScaleUp ? (flight.MinimumScale, flight.MaximumScale) : (flight.MaximumScale, flight.MinimumScale);
        Transform.Rotation = flight.Rotation;
        for (var time = 0f; time < flight.Duration; time += Clock.Delta)
        {
            if (flight.TargetTransform.Exists()) target = flight.TargetTransform.Position;
            height = MathF.Min(height, HighestArc * Vector3.Distance(start, target));
            var progress = time / flight.Duration;
            // A drifter may stand on the very spot that it takes the piece from.
            Transform.Position = height > 0
                ? AnimationTween.SphericalPositionLerp(start, target, progress, height)
                : Vector3.Lerp(start, target, progress);
            Transform.LocalScale = new(float.Lerp(from, to, progress));
            yield return null;
        }
        flight.Dispose();
        Transform.LocalScale = Vector3.One;
    }

    void InitializeVisual(bool removeCollider)
    {
        var visuals = Properties.VisualPrefabs;
        if (!visuals.IsValidIndex(VisualPrefabIndex)) VisualPrefabIndex = visuals.GetRandomIndex();
        VisualPrefab = visuals[VisualPrefabIndex].Instantiate(Transform);
        VisualPrefab.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        VisualPrefab.SceneObject.Tag = "WrackleVisual";
        if (!VisualPrefab.TryGet<Collider>(out var collider)) return;
        if (removeCollider) collider.Destroy();
        else collider.Enabled = true;
    }
}

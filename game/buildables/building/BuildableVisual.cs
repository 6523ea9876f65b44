namespace WrackleGame;

/// <summary>
/// A part of a building's look that makes itself known to the building, and may offer the point where cables hang.
/// </summary>
public sealed class BuildableVisual : Component
{
    [Authored] Transform? _energyLinkTransform;

    Buildable? _buildable;

    protected override void OnEnabled()
    {
        if (!_buildable.Exists()) _buildable = GetInParents<Buildable>();
        _buildable.OrNull()?.RegisterVisual(this);
    }

    protected override void OnDestroyed() => _buildable.OrNull()?.UnregisterVisual(this);

    public Transform ReturnEnergyLinkTransform(Transform fallback) =>
        SceneObject.ActiveInHierarchy && _energyLinkTransform.Exists() ? _energyLinkTransform : fallback;
}

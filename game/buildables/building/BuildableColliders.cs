namespace WrackleGame;

/// <summary>Keeps the colliders below it off until the building is really placed.</summary>
public sealed class BuildableColliders : Component
{
    List<Collider> _buildableColliders = [];

    protected override void OnCreated()
    {
        _buildableColliders = GetAllInChildren<Collider>(includeInactive: true);
        foreach (var collider in _buildableColliders) collider.Enabled = false;
    }

    public void ActivateColliders()
    {
        foreach (var collider in _buildableColliders) collider.Enabled = true;
    }
}

namespace WrackleGame;

/// <summary>
/// Sets a pole on the nearest free pontoon and shows what its cables would reach: a new one as a tool of its own, a lifted one
/// for the architect.
/// </summary>
public sealed class EnergyPolePreviewStrategy : DecorationCursorProperties, IMoveBuildablePreviewStrategy
{
    /// <summary>In the architect's hands the pole is paid for already.</summary>
    [Authored] bool _isPaidFor;

    string? _customName;

    public bool CanPlace { get; private set; }
    public IPlaceable Placeable => Decoration;

    protected override bool IsPaidFor => _isPaidFor;

    /// <summary>Its cables are cut; it will be made anew where it is put down.</summary>
    public IMoveBuildablePreviewStrategy Activate(Decoration pole)
    {
        pole.Remove(immediately: true);
        return Activate(pole.Properties, pole.CustomName);
    }

    /// <summary>A pole that was a building comes down as a decoration too.</summary>
    public IMoveBuildablePreviewStrategy Activate(Buildable pole)
    {
        if (pole.SceneObject.IsInPlay) pole.Remove();
        return Activate(BuildableSettings.Current.EnergyPoleDecorationProperties!, pole.CustomName);
    }

    public IMoveBuildablePreviewStrategy Activate(DecorationProperties properties, string? customName = null)
    {
        _customName = customName;
        Initialize(properties);
        Activate();
        return this;
    }

    public void UpdateConstructionPreview() => CanPlace = UpdatePreview(GameManager.CursorManager!);

    public bool MoveBuildable()
    {
        if (Place(instantFreeBuild: true) is not { } pole) return false;
        if (_customName is not null) pole.Name = _customName;
        return true;
    }

    public void StoreBuildable(bool toggleCategory) =>
        Community.PlayerCommunity!.AddStoredDecoration(Decoration, Decoration.GetDecorationPrefabWithProperties()!,
            toggleCategory);

    public void Remove() => DeactivateImmediately();

    public override void DeactivateImmediately()
    {
        base.DeactivateImmediately();
        QuickConnecting.HideParticles();
        EnergyRangeCircleWaveHighlighter.Hide();
    }

    protected override bool UpdatePreview(CursorManager cursor)
    {
        var canBePlaced = base.UpdatePreview(cursor);
        var position = Preview!.Transform.Position;
        QuickConnecting.ShowParticles(connector => connector.IsInRange(position));
        EnergyRangeCircleWaveHighlighter.ShowAround(position);
        return canBePlaced;
    }
}

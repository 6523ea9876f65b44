namespace WrackleGame;

/// <summary>
/// Sets a pole on the nearest free pontoon and shows what its cables would reach: a new one as a tool of its own, a lifted one
/// for the architect.
/// </summary>
public sealed class EnergyPolePreviewStrategy : DecorationCursorProperties, IMoveBuildablePreviewStrategy
{
    /// <summary>In the architect's hands the pole is paid for already.</summary>
    [Authored] bool _isPaidFor;

    public bool CanPlace { get; private set; }
    public IPlaceable Placeable => Decoration;

    protected override bool IsPaidFor => _isPaidFor;

    /// <summary>Its cables are cut; it will be made anew where it is put down.</summary>
    public IMoveBuildablePreviewStrategy Activate(Decoration pole)
    {
        pole.Remove(immediately: true);
        return Lift(pole.Properties, pole.CustomName);
    }

    /// <summary>A pole that was a building comes down as a decoration too.</summary>
    public IMoveBuildablePreviewStrategy Activate(Buildable pole)
    {
        pole.Remove();
        return Lift(BuildableSettings.Current.EnergyPoleDecorationProperties!, pole.CustomName);
    }

    /// <summary>One out of the store.</summary>
    public IMoveBuildablePreviewStrategy Activate(DecorationProperties properties)
    {
        Initialize(properties);
        Activate();
        return this;
    }

    public void UpdateConstructionPreview() => CanPlace = UpdatePreview(GameManager.CursorManager!);

    public bool MoveBuildable()
    {
        if (Place(instantFreeBuild: true) is not { } pole) return false;
        if (Community.PlayerCommunity!.PutDownPiece(Decoration) is { } name) pole.Name = name;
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

    IMoveBuildablePreviewStrategy Lift(DecorationProperties kind, string? customName)
    {
        Community.PlayerCommunity!.LiftPiece(kind, customName);
        return Activate(kind);
    }

    protected override bool UpdatePreview(CursorManager cursor)
    {
        var canBePlaced = base.UpdatePreview(cursor);
        var position = Preview!.Transform.Position;
        QuickConnecting.ShowParticles(connector => connector.Reaches(position));
        EnergyRangeCircleWaveHighlighter.ShowAround(position);
        return canBePlaced;
    }
}

/*
 * Lets a decoration act as a grid connector by answering for its name, icon, outline and state
 * from the Decoration that Initialize stores, so Initialize has to run before the name or icon is
 * read.
 */
namespace WrackleGame;

/// <summary>The connector of a decoration.</summary>
public sealed class EnergyGridDecorationComponent : EnergyGridConnector, IDecorationExtendable
{
    public Decoration Decoration { get; private set; } = null!;
    public override IConstructible Owner => Decoration;

    public override string Name => Decoration.Name;
    public override Sprite? IconSprite => Decoration.Properties.Icon;
    public override OutlineRendererComponent? OutlineRenderer => Decoration.OutlineRenderer;
    public override ObjectType ObjectType => ObjectType.Decoration;
    /// <summary>
    /// Exists is asked first, so a decoration that is gone counts as unfinished and
    /// IsInConstruction is not called on it.
    /// </summary>
    public override bool IsFinished => Decoration.Exists() && !Decoration.IsInConstruction();

    public void Initialize(Decoration decoration)
    {
        Decoration = decoration;
        HangCablesOn(decoration.SpawnedVisual);
        InitializeConnections();
    }

    public void Upgrade(Decoration decoration) => DisconnectAll();
}

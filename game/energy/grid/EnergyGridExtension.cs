/*
 * Ties an extension to the EnergyGridConnector found beside it. Initialize joins through
 * JoinConnector, and from then on EnergyGrid is read through the connector each time, so it
 * follows the connector to another grid. Remove takes the extension off the connector, while
 * Shutdown only clears Active and leaves it there.
 */
namespace WrackleGame;

/// <summary>An extension that sits on its building's connector for as long as the building stands.</summary>
public abstract class EnergyGridExtension : BuildableExtendableBase, IEnergyGridComponent, IPersistentReference
{
    public int PersistentIndex { get; set; } = -1;
    public EnergyGridConnector? Connector { get; private set; }
    public EnergyGrid? EnergyGrid => Connector.OrNull()?.EnergyGrid;

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        JoinConnector();
    }

    public override void Remove() => Connector.OrNull()?.RemoveComponent(this);

    public override void Shutdown() => Active = false;

    protected void JoinConnector()
    {
        // If none is found, only an error is logged: EnergyGrid then stays null and Remove does
        // nothing.
        Connector = Get<EnergyGridConnector>();
        if (Connector.Exists()) Connector.AddComponent(this);
        else Log.Error($"{GetType().Name} needs an EnergyGridConnector beside it.", this);
    }

    protected static string Describe(string text, string placeholder, float value) =>
        text.Replace(placeholder, $"<b>{value}</b>", StringComparison.OrdinalIgnoreCase);
}

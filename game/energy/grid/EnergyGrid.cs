namespace WrackleGame;

/// <summary>
/// The connectors that cables join, directly or through others, and all that makes, stores or uses energy on them.
/// </summary>
public sealed partial class EnergyGrid
{
    public EnergyGrid() => ObjectOfInterest = new(this);

    public List<EnergyGridConnector> Links { get; } = [];
    public List<IEnergyGridComponent> Components { get; } = [];
    public List<IEnergyGridStorage> Storages { get; } = [];
    public List<IEnergyGridConsumer> Consumers { get; } = [];

    /// <summary>Highest priority first.</summary>
    public List<IEnergyGridProducer> Producers { get; } = [];

    /// <summary>The share of the demand that the last balance met, 0 to 1.</summary>
    public float GridEfficiency { get; private set; } = 1;
    public EnergyGridObjectOfInterest ObjectOfInterest { get; }
    public bool IsTownheartGrid { get; private set; }

    /// <summary>Energy has a way to go: at least two of making, keeping and using it are on the grid.</summary>
    public bool CanDeliver => Storages.Count > 0 ? Producers.Count + Consumers.Count > 0 : Producers.Count > 0 && HasUser;

    public bool HasEnergy => ReturnStorageEnergy() > 0 || ReturnEnergyProduction() > 0;

    /// <summary>Also true without any storage.</summary>
    public bool IsFull => ReturnStorageEnergy() >= ReturnStorageCapacity();
    public bool IsEmpty => ReturnStorageEnergy() <= 0;

    /// <summary>The sky dome needs a star kettle, but draws nothing that is counted: it is a link without components.</summary>
    bool HasUser => Consumers.Count > 0 || Links.Exists(static link => link.Components.Count == 0);

    public float ReturnStorageEnergy() => Sum(Storages, storage => storage.EnergyAmount);

    public float ReturnStorageCapacity() => Sum(Storages, storage => storage.EnergyCapacity);

    public float ReturnEnergyProduction() => Sum(Producers, producer => producer.Production);

    public float ReturnEnergyProductionExcludingProducer(IEnergyGridProducer excludedProducer)
    {
        var sum = 0f;
        foreach (var producer in Producers)
            if (producer != excludedProducer) sum += producer.Production;
        return sum;
    }

    public float ReturnEnergyConsumption() => Sum(Consumers, consumer => consumer.CurrentEnergyConsumption);

    public float ReturnEnergyRequirement() => Sum(Consumers, consumer => consumer.EnergyRequirement);

    public int ReturnNonFullStorageCount() => (int)Sum(Storages, storage => storage.IsFull ? 0 : 1);

    public int ReturnAvailableStorageCount() => (int)Sum(Storages, storage => storage.IsEmpty ? 0 : 1);

    public bool AddConnector(EnergyGridConnector connector)
    {
        if (!Links.AddUnique(connector)) return false;
        IsTownheartGrid |= connector.IsTownheart;
        return true;
    }

    public bool RemoveConnector(EnergyGridConnector connector)
    {
        if (!Links.Remove(connector)) return false;
        if (connector.IsTownheart) IsTownheartGrid = false;
        return true;
    }

    /// <summary>It also enters the list of its kind.</summary>
    public void AddComponent(IEnergyGridComponent component)
    {
        if (!Components.AddUnique(component)) return;
        if (component is IEnergyGridStorage storage) Storages.AddUnique(storage);
        if (component is IEnergyGridConsumer consumer) Consumers.AddUnique(consumer);
        if (component is IEnergyGridProducer producer && Producers.AddUnique(producer)) Sorting.SlowSort(Producers);
        Announce();
    }

    public void RemoveComponent(IEnergyGridComponent component)
    {
        if (!Components.Remove(component)) return;
        if (component is IEnergyGridStorage storage) Storages.Remove(storage);
        if (component is IEnergyGridConsumer consumer) Consumers.Remove(consumer);
        if (component is IEnergyGridProducer producer) Producers.Remove(producer);
        Announce();
    }

    void Announce() => new EnergyGridEvent(GameEventType.EnergyGridEfficiencyUpdated, this).Dispatch();

    // Asked several times a frame, so without the garbage of an enumerator.
    static float Sum<T>(List<T> members, Func<T, float> value)
    {
        var sum = 0f;
        foreach (var member in members) sum += value(member);
        return sum;
    }
}

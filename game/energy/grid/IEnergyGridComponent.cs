namespace WrackleGame;

/// <summary>Anything that sits on a connector and follows it from grid to grid.</summary>
public interface IEnergyGridComponent : IAlive
{
    EnergyGridConnector? Connector { get; }
    EnergyGrid? EnergyGrid { get; }

    void AddToEnergyGrid(EnergyGrid grid) => grid.AddComponent(this);

    void RemoveFromEnergyGrid(EnergyGrid? grid) => grid?.RemoveComponent(this);
}

/// <summary>A generator. Rates are energy a second.</summary>
public interface IEnergyGridProducer : IEnergyGridComponent, IComparable<IEnergyGridProducer>
{
    /// <summary>It is wanted while the grid's storages are no fuller than this, 0 to 1.</summary>
    float EnergyFillPercentage { get; }
    float Production { get; }

    /// <summary>Higher runs first.</summary>
    int Priority { get; }
    bool IsGenerating { get; }

    bool ReturnCanRun();

    int IComparable<IEnergyGridProducer>.CompareTo(IEnergyGridProducer? other) =>
        other.Exists() ? other.Priority.CompareTo(Priority) : -1;
}

public interface IEnergyGridStorage : IEnergyGridComponent, IComparable<IEnergyGridStorage>
{
    Signal OnEnergyUpdateEvent { get; }
    bool IsEmpty { get; }
    bool IsFull { get; }
    float EnergyAmount { get; }
    float NormalizedEnergyAmount { get; }
    float EnergyCapacity { get; }

    void SetEnergyAmount(float amount);

    /// <summary>True when it gave the whole amount.</summary>
    bool TryRequestEnergy(float energyAmount, out float returnedAmount);

    /// <summary>True when the whole amount fitted.</summary>
    bool TryAddEnergy(float energyAmount, out float addedAmount);

    int IComparable<IEnergyGridStorage>.CompareTo(IEnergyGridStorage? other) =>
        other.Exists() ? other.EnergyAmount.CompareTo(EnergyAmount) : -1;
}

public interface IEnergyGridConsumer : IEnergyGridComponent
{
    /// <summary>What it draws now, a second.</summary>
    float CurrentEnergyConsumption { get; }

    /// <summary>What it would draw if it were supplied. This calls generators to work.</summary>
    float EnergyRequirement { get; }
}

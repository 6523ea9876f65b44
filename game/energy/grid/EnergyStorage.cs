/*
 * Holds an amount of energy that callers add to and draw from. TryRequestEnergy and TryAddEnergy
 * work out how much can move and go through SetEnergyAmount, which clamps to 0 and the capacity.
 * Every change, restoring included, ends in Store, which raises OnEnergyUpdateEvent so that the
 * progress bar given this storage in Finish can redraw. EnergyStoragePersistentData copies the
 * amount for saving and hands itself back to Restore.
 */
namespace WrackleGame;

/// <summary>Holds energy for its grid, also while its building is switched off.</summary>
public sealed class EnergyStorage : EnergyGridExtension, IEnergyGridStorage
{
    [Authored] float _energyCapacity = 1000;

    public Signal OnEnergyUpdateEvent { get; } = new();
    public float EnergyAmount { get; private set; }
    public float EnergyCapacity => _energyCapacity;
    public bool IsEmpty => EnergyAmount <= 0;
    public bool IsFull => EnergyAmount >= _energyCapacity;
    public float NormalizedEnergyAmount => _energyCapacity > 0 ? EnergyAmount / _energyCapacity : 0;

    public override void Finish(bool restored = false) =>
        GetInChildren<EnergyStorageProgressBarShaderManager>(includeInactive: true)?.Initialize(this);

    public void SetEnergyAmount(float amount) => Store(Math.Clamp(amount, 0, _energyCapacity));

    public bool TryRequestEnergy(float energyAmount, out float returnedAmount)
    {
        returnedAmount = Math.Min(energyAmount, EnergyAmount);
        SetEnergyAmount(EnergyAmount - returnedAmount);
        // Exact equality works here because Min returns one of its operands unchanged. With 30
        // stored, a request for 50 gives 30, leaves 0 and returns false.
        return returnedAmount == energyAmount;
    }

    public bool TryAddEnergy(float energyAmount, out float addedAmount)
    {
        var fits = EnergyAmount + energyAmount <= _energyCapacity;
        addedAmount = fits ? energyAmount : _energyCapacity - EnergyAmount;
        // Passes the full sum and relies on the clamp: at 950 of 1000, adding 100 stores 1000,
        // reports 50 added and returns false.
        SetEnergyAmount(EnergyAmount + energyAmount);
        return fits;
    }

    public override string ReturnDescription(string text) => Describe(text, "%ENERGY_CAPACITY%", _energyCapacity);

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new EnergyStoragePersistentData(this);

    /// <summary>
    /// Goes round SetEnergyAmount, so a negative saved amount becomes 0 but one above the capacity
    /// is kept.
    /// </summary>
    public override void Restore(IBuildableExtendablePersistentData persistentData) =>
        Store(Math.Max(((EnergyStoragePersistentData)persistentData).EnergyAmount, 0));

    void Store(float amount)
    {
        EnergyAmount = amount;
        OnEnergyUpdateEvent.Raise();
    }
}

[Serializable]
public sealed class EnergyStoragePersistentData(EnergyStorage storage) : BuildableExtendablePersistentData<EnergyStorage>(storage)
{
    public float EnergyAmount = storage.EnergyAmount;

    public override void RestoreData(Buildable buildable)
    {
        base.RestoreData(buildable);
        Instance.OrNull()?.Restore(this);
    }
}

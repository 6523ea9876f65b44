namespace WrackleGame;

/// <summary>The glowing column on a storage's model, as tall as the storage is full.</summary>
public sealed class EnergyStorageProgressBarShaderManager : Component
{
    /// <summary>Its scale when the storage is nearly empty, and when it is full.</summary>
    [Authored] RangedFloat _fillAmountLimits = new(0, 1);

    IEnergyGridStorage _energyStorage = null!;

    public void Initialize(IEnergyGridStorage storage)
    {
        _energyStorage = storage;
        storage.OnEnergyUpdateEvent.AddOnce(OnEnergyUpdate);
        OnEnergyUpdate();
    }

    void OnEnergyUpdate()
    {
        SceneObject.SetActive(!_energyStorage.IsEmpty);
        Transform.LocalScale = new(1, _fillAmountLimits.Evaluate(_energyStorage.NormalizedEnergyAmount), 1);
    }
}

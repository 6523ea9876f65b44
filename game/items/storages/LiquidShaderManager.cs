namespace WrackleGame;

/// <summary>The level in a tank, which glides to what the tank holds. The material reads it as "_FillAmount".</summary>
public sealed class LiquidShaderManager : Component
{
    const string FillAmount = "_FillAmount";

    [Authored] public float BottomValue;
    [Authored] public float TopValue = 1;
    [Authored] public float NoneValue = -0.27f;
    [Authored] public float LerpTime = 1;
    /// <summary>The object is the liquid's surface, and the level is its height.</summary>
    [Authored] bool _raisesObject;

    float _previousFillAmount, _currentFillAmount, _currentLerpTime;
    Inventory? _inventory;

    /// <summary>As it is shown now.</summary>
    public float Level => float.Lerp(_previousFillAmount, _currentFillAmount, (_currentLerpTime / LerpTime).Clamp01());

    /// <summary>When the tank is finished; until then its object stays hidden.</summary>
    public void Initialize(Inventory inventory)
    {
        _inventory = inventory;
        inventory.InventoryUpdatedEvent.AddOnce(UpdateLiquidStorageVisuals);
        UpdateLiquidStorageVisuals();
        _previousFillAmount = _currentFillAmount;
        SceneObject.SetActive(true);
        Show();
    }

    protected override void OnFrame()
    {
        if (!_inventory.Exists() || _previousFillAmount.Near(_currentFillAmount)) return;
        _currentLerpTime += Clock.Delta;
        if (_currentLerpTime >= LerpTime) (_previousFillAmount, _currentLerpTime) = (_currentFillAmount, 0);
        Show();
    }

    public void UpdateLiquidStorageVisuals()
    {
        if (_inventory.OrNull()?.ReturnInventory(SubInventoryType.Liquid) is not { } tank) return;
        UpdateFillAmount(tank.IsEmpty
            ? NoneValue
            : float.Lerp(BottomValue, TopValue, ((float)tank.Count / tank.Capacity).Clamp01()));
    }

    public void UpdateFillAmount(float fill)
    {
        if (fill != _currentFillAmount) (_previousFillAmount, _currentFillAmount, _currentLerpTime) = (Level, fill, 0);
    }

    void Show()
    {
        Get<MeshRenderer>()?.Values.Set(FillAmount, Level);
        if (_raisesObject) Transform.LocalPosition = Transform.LocalPosition.SetY(Level);
    }
}

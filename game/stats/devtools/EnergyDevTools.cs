namespace WrackleGame;

/// <summary>Fills and drains batteries, and lets the town sail for nothing or faster. The switches are not saved.</summary>
public sealed class EnergyDevTools : Component
{
    public readonly record struct AmountButton([field: Authored] float Amount, [field: Authored] Button Button);

    static readonly PerProcess<(bool IsFree, float Speed)> Movement = new(() => (false, 1));

    /// <summary>A negative amount is taken out.</summary>
    [Authored] AmountButton[] _amountButtons = [];
    [Authored] Toggle _freeMovementToggle = null!;
    [Authored] Slider _movementSpeedSlider = null!;

    public static bool FreeMovement { get => Movement.Value.IsFree; set => Movement.Value.IsFree = value; }

    /// <summary>A factor on the town's speed on the chart.</summary>
    public static float MovementSpeed { get => Movement.Value.Speed; set => Movement.Value.Speed = value; }

    protected override void OnCreated()
    {
        foreach (var (amount, button) in _amountButtons) button.Clicked.Add(() => ChangeEnergy(amount));
        _freeMovementToggle.SetIsOnWithoutNotify(FreeMovement);
        _freeMovementToggle.ValueChanged.Add(isOn => FreeMovement = isOn);
        _movementSpeedSlider.SetValueWithoutNotify(MovementSpeed);
        _movementSpeedSlider.ValueChanged.Add(value => MovementSpeed = value);
    }

    public static float ApplyMovementSpeed(float movementSpeed) => movementSpeed * MovementSpeed;

    /// <summary>The selected building's, or else the heart's.</summary>
    public static EnergyGrid? ReturnSelectedEnergyGrid() =>
        Selector.ReturnSelectedObjectComponent<EnergyGridBuildableComponent>(ObjectType.Buildable).OrNull()?.EnergyGrid
        ?? Community.PlayerCommunity?.Engine.OrNull()?.EnergyGrid;

    public static void ChangeEnergy(float amount)
    {
        if (amount > 0) ReturnSelectedEnergyGrid()?.FillStorageEnergy(amount);
        else ReturnSelectedEnergyGrid()?.RequestStorageEnergy(-amount);
    }
}

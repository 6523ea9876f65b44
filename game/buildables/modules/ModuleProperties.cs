/*
 * Describes one add-on: what it costs, what it weighs and the one figure of a building that it
 * scales. GetCost turns the authored cost into the price for a given building, and CanBeDone holds
 * that price against the community's stock. For the price of a new fitting it asks the building's
 * ModuleManager which parts are already there, while the manager in turn calls GetCost to learn
 * what its active modules are made of.
 */
namespace WrackleGame;

/// <summary>The figures of a building that modules can scale.</summary>
public enum ModifierType
{
    None = 0,
    Weight = 1,
    ProductionSpeed = 2,
    ProductionEnergyCost = 3,
    MovementEnergyCost = 64,
    MovementSpeed = 65,
}

/// <summary>An add-on that is fitted to a finished building and scales one of its figures.</summary>
public sealed class ModuleProperties : ResearchUnlockable, ITextParameters
{
    public enum CostMode { Items = 0, ItemsPerWeight = 1 }

    public enum ModifierString { Percentage = 0, Integer = 1 }

    [Authored] TermRef _name;
    /// <summary>May name the modifier as {AMOUNT}.</summary>
    [Authored] TermRef _description;
    [Authored] Sprite? _icon;
    [Authored] Sprite? _iconDisabled;
    [Authored] float _weight;
    [Authored] CostMode _costMode;
    [Authored] CountedItemProperty[] _cost = [];
    /// <summary>With ItemsPerWeight, the cost is paid once for every so much of the building's weight.</summary>
    [Authored] float _costWeight = 1;
    [Authored] ModifierType _modifier;
    /// <summary>0.25 is a quarter more.</summary>
    [Authored] float _modifierValue;
    [Authored] ModifierString _modifierToString;

    public override Types Type => Types.Upgrade;
    public new TermRef Name => _name;
    public TermRef Description => _description;
    public Sprite? Icon => _icon;
    public Sprite? IconDisabled => _iconDisabled ?? _icon;
    public float Weight => _weight;

    /// <summary>As authored; <see cref="GetCost"/> gives it for one building.</summary>
    public IReadOnlyList<CountedItemProperty> BaseCost => _cost;
    public bool CostsTheSameEverywhere => _costMode == CostMode.Items;
    public float ModifierValue => _modifierValue;

    /// <summary>
    /// With a fixed cost the authored array itself is handed out, so callers must only read it.
    /// </summary>
    public CountedItemProperty[] GetCost(Buildable buildable, bool excludeItemsinInventory = false)
    {
        if (CostsTheSameEverywhere) return _cost;
        // Whole multiples, and at least one: at a cost weight of 10, a building of 35 pays three
        // times and one of 4 pays once.
        var times = Math.Max(1, Numbers.FloorToInt(buildable.Properties.Weight / _costWeight));
        return Array.ConvertAll(_cost, entry =>
        {
            var fitted = excludeItemsinInventory && buildable.TryReturnBuildableExtendable<ModuleManager>(out var modules)
                ? modules.CountPartsFor(this, entry.ItemProperties)
                : 0;
            // Three times 4 with 5 parts left over asks for 7; with 15 left over it asks for 0,
            // not for a negative amount.
            return new CountedItemProperty(entry.ItemProperties, Math.Max(0, times * entry.Amount - fitted));
        });
    }

    public bool CanBeDone(Buildable buildable) =>
        IsUnlocked() && buildable.Community.Inventory.ReturnContainsItems(GetCost(buildable, true));

    public bool TryGetModifier(ModifierType modifier, out float value)
    {
        value = modifier == _modifier ? _modifierValue : 0;
        return modifier == _modifier;
    }

    public override string GetName() => _name.Text;

    public override string GetDescription()
    {
        // The description can get its {AMOUNT} from GetParameterValue only while this is
        // registered, and the finally block takes it off again even if the lookup throws.
        Texts.AddProvider(this);
        try { return _description.Text; }
        finally { Texts.RemoveProvider(this); }
    }

    public override Sprite? GetIcon() => _icon;

    public string? GetParameterValue(string name) => name == "AMOUNT" ? GetModifierString(_modifierToString) : null;

    /// <summary>
    /// As a percentage 0.25 reads 25%, and the value is held between -100% and 100%. As an integer
    /// it is rounded without limits.
    /// </summary>
    public string GetModifierString(ModifierString modifierString) => modifierString == ModifierString.Integer
        ? $"{Numbers.RoundToInt(_modifierValue)}"
        : $"{Numbers.RoundToInt(Math.Clamp(_modifierValue, -1, 1) * 100)}%";
}

/*
 * Fills one row of figures from different sources: Initialize takes them from a definition,
 * ShowFigures from a standing building, and InitializeForPlacing sets the weight against the tug
 * capacity. ShowAddedWeight hides all but the weight. Call Initialize before ShowFigures, which
 * neither shows the row nor sets the footprint.
 */
namespace WrackleGame;

/// <summary>A definition's footprint, beauty, energy and weight in one row.</summary>
public sealed class BuildablePropertiesBar : UiElement
{
    [Authored] TextField _footPrint = null!;
    [Authored] IntField _beauty = null!;
    [Authored] IntField _energy = null!;
    [Authored] IntField _fuel = null!;
    [Authored] Image _fuelIcon = null!;
    [Authored] TextField _weight = null!;

    public void Initialize(PlaceableProperties definition)
    {
        SceneObject.SetActive(true);
        _footPrint.SetText(definition.GetFootprint(), TextField.States.Neutral, activate: true);
        _beauty.SetInt(definition.ReturnBuildableTooltipBeautyScore(), activate: true);
        ShowEnergy(definition);
        ShowWeight(definition.GetWeightModeWeight());
    }

    /// <summary>A standing building's own figures, which modules and ornaments change.</summary>
    public void ShowFigures(Buildable building)
    {
        _beauty.SetInt(building.ReturnBeautyScore());
        ShowWeight(building.ReturnWeight());
        ShowEnergy(building.Properties, building.ReturnModifier(ModifierType.ProductionEnergyCost));
    }

    /// <summary>With the weight beside what the town can still pull.</summary>
    public void InitializeForPlacing(PlaceableProperties definition)
    {
        Initialize(definition);
        // Replaces the plain weight that Initialize has just written: 120 with a capacity of 300
        // reads "120/300", coloured by whether the town can tug it.
        _weight.SetText($"{definition.GetWeightModeWeight():0}/{Engine.TownAvailableTugCapacity:0}",
            Engine.CanTug(definition) ? TextField.States.Positive : TextField.States.Negative);
    }

    /// <summary>For a module, which has no other figures. Nothing shows if it makes no difference.</summary>
    public void ShowAddedWeight(float weight)
    {
        // Smaller changes would round to zero in the text below. A weight of 12.4 reads "+12", and
        // -3 reads "-3".
        SceneObject.SetActive(MathF.Abs(weight) >= 0.5f);
        foreach (var other in new UiElement[] { _footPrint, _beauty, _energy, _fuel }) other.SceneObject.SetActive(false);
        _weight.SetText($"{weight:+0;-0}", TextField.States.Neutral);
    }

    void ShowWeight(float weight) => _weight.SetText($"{weight:0}", TextField.States.Neutral);

    void ShowEnergy(PlaceableProperties definition, float modifier = 1)
    {
        // Both are hidden first, so a definition without an energy cost shows neither, and figures
        // from an earlier definition do not linger.
        _energy.SceneObject.SetActive(false);
        _fuel.SceneObject.SetActive(false);
        if (!definition.TryGetEnergyCost(out var cost)) return;
        // A building that burns an item shows that item and its use per minute in place of the
        // energy figure.
        if (definition is BuildableProperties building && building.TryGetEnergyItemSprite(out var burnt))
        {
            _fuelIcon.Sprite = burnt;
            _fuel.SetFloat(building.FuelPerMinute);
        }
        else _energy.SetFloat(cost * modifier);
    }
}

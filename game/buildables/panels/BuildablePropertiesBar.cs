namespace WrackleGame;

/// <summary>A definition's footprint, beauty, energy and weight in one row.</summary>
public sealed class BuildablePropertiesBar : UiElement
{
    [Authored] TextField _footPrint = null!;
    [Authored] IntField _beauty = null!;
    [Authored] IntField _energy = null!;
    [Authored] TextField _weight = null!;

    public void Initialize(PlaceableProperties definition)
    {
        SceneObject.SetActive(true);
        _footPrint.SetText(definition.GetFootprint(), TextField.States.Neutral);
        _beauty.SetInt(definition.ReturnBuildableTooltipBeautyScore());
        if (definition.TryGetEnergyCost(out var cost)) _energy.SetFloat(cost);
        else _energy.SceneObject.SetActive(false);
        _weight.SetText($"{definition.GetWeightModeWeight():0}", TextField.States.Neutral);
    }

    /// <summary>With the weight beside what the town can still pull.</summary>
    public void InitializeForPlacing(PlaceableProperties definition)
    {
        Initialize(definition);
        _weight.SetText($"{definition.GetWeightModeWeight():0}/{Engine.TownAvailableTugCapacity:0}",
            Engine.CanTug(definition) ? TextField.States.Positive : TextField.States.Negative);
    }
}

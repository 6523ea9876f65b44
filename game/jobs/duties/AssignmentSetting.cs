namespace WrackleGame;

/// <summary>One kind of duty, as the player meets it.</summary>
public sealed class AssignmentSetting : Asset
{
    [Authored] public AssignmentType Type;
    [Authored] public new TermRef Name;
    [Authored] public TermRef Description;
    [Authored] public TermRef UsedIn;
    [Authored] public TermRef AffectedBy;
    [Authored] public Sprite? Sprite;
    [Authored] public bool HideInDutiesPanel;

    /// <summary>Once one drifter of a town has this duty, all have.</summary>
    [Authored] public bool AppliesEnabledToAllAgents;

    /// <summary>Neither a project's priority nor the duty's place in the list adds to its score.</summary>
    [Authored] public bool AssingmentPriorityOnly;

    /// <summary>The town's heart and the buildings of the build menu, where the duty is worked there.</summary>
    public IEnumerable<BuildableProperties> UsedInProperties => BuildableSettings.Current.Buildables.Where(building =>
        (building.ShowToggle || building == Construction.Townheart.OrNull()?.Buildable.Properties) && building.Prefab.SceneObject
            .GetAllInChildren<IBuildableExtendable>().Exists(extension => extension.Duties.HasFlag(Type)));

    /// <summary>Adds to a text where the duty is done and which attributes help.</summary>
    public string GetTooltip(DrifterAttributes drifterAttributes, string tooltip)
    {
        var places = string.Join(", ", UsedInProperties.Select(building => building.Name));
        if (places.Length > 0) AddParagraph(UsedIn, "%BUILDINGS%", places);
        if (drifterAttributes.TryReturnAffectedAttributesText(this, out var attributes))
            AddParagraph(AffectedBy, "%ATTRIBUTES%", attributes);
        return tooltip;

        void AddParagraph(TermRef term, string placeholder, string names) =>
            tooltip += (tooltip.Length > 0 ? "\n\n" : "")
                + term.Text.Replace(placeholder, names, StringComparison.OrdinalIgnoreCase);
    }
}

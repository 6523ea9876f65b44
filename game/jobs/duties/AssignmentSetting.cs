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
    [Authored] public BuildableProperties[] UsedInProperties = [];
    [Authored] public bool HideInDutiesPanel;

    /// <summary>Once one drifter of a town has this duty, all have.</summary>
    [Authored] public bool AppliesEnabledToAllAgents;

    /// <summary>Neither a project's priority nor the duty's place in the list adds to its score.</summary>
    [Authored] public bool AssingmentPriorityOnly;
}

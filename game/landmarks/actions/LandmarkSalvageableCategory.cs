namespace WrackleGame;

/// <summary>
/// A sort of goods on landmarks, which the player ticks as one, and what the town needs before it can take them.
/// </summary>
public sealed class LandmarkSalvageableCategory : PersistentProperties
{
    /// <param name="Amount">For each heap of the category.</param>
    public readonly record struct Requirement([field: Authored] ItemProperties? ItemProperties, [field: Authored] float Amount)
    {
        public bool IsNullOrEmpty() => ItemProperties is null || Amount <= 0;
    }

    [Authored] int _uiOrder;
    [Authored] TermRef _description;
    [Authored] Requirement _requiredItem;
    /// <summary>A duty that some drifter must accept.</summary>
    [Authored] AssignmentType _requiredAssignmentType;
    [Authored] BuildableProperties? _requiredBuildable;
    /// <summary>For each item, on top of the usual.</summary>
    [Authored] float _salvageItemExperience;

    public override Types Type => Types.LandmarkSalvageableCategory;
    public int UIOrder => _uiOrder;
    public TermRef Description => _description;
    public Requirement RequiredItem => _requiredItem;
    public BuildableProperties? RequiredBuildable => _requiredBuildable;
    public float SalvageItemExperience => _salvageItemExperience;

    /// <summary>The building that the town lacks for it, or the duty that nobody has.</summary>
    public string? LackingMeans => ReturnRequiresBuildable() ? _requiredBuildable!.Name
        : ReturnRequiresAssignmentType()
            ? ProjectSettings.Instance.AssignmentSettings.First(duty => duty.Type == _requiredAssignmentType).Name.Text
            : null;

    /// <summary>What must be found out before that can be built; empty if nothing.</summary>
    public string LackingResearch =>
        ReturnRequiresBuildable() ? GameSettings.Instance!.TechTree.DescribeLock(_requiredBuildable!) : "";

    public bool ReturnRequiresItem() => !_requiredItem.IsNullOrEmpty();

    /// <summary>True while nobody in town has the duty.</summary>
    public bool ReturnRequiresAssignmentType()
    {
        if (_requiredAssignmentType == 0) return false;
        foreach (var drifter in Community.PlayerCommunity?.Agents ?? [])
            if (drifter.ReturnAcceptsAssignmentType(_requiredAssignmentType)) return false;
        return true;
    }

    /// <summary>True while the town lacks the building.</summary>
    public bool ReturnRequiresBuildable() =>
        _requiredBuildable is { } building && Community.PlayerCommunity?.ReturnHasBuildable(building) != true;
}

namespace WrackleGame;

/// <summary>What buildings and decorations have in common: a name, a footprint, a cost and a weight.</summary>
public abstract class PlaceableProperties : ResearchUnlockable, IPlaceable, IPanelContext, ISurvivalGuideIdentifiable
{
    const float FallbackSecondsPerItem = 10;

    [Authored] TermRef _name;
    [Authored] string _fallbackName = "";
    [Authored] TermRef _description;
    [Authored] string _fallbackDescription = "";
    [Authored] Sprite? _icon;
    [Authored] int _beautyScore;
    [Authored, Limit(1)] int _width = 1;
    [Authored, Limit(1)] int _depth = 1;
    [Authored] BuildableCategory _category = null!;
    [Authored] bool _showToggle = true;
    [Authored] TermRef _cantDeconstructTooltip = new("Building_CannotSalvage");
    [Authored] ProjectProperties? _haulToConstructibleProjectProperties;
    [Authored] ProjectProperties? _constructionProjectProperties;
    [Authored] CountedItemProperty[] _requiredResources = [];
    [Authored] bool _requiresMooringPoint;
    [Authored] float _weight;
    [Authored] bool _ignoreWeight;
    [Authored] bool _ignoreWeightForPlacement;

    string? _footprintString;

    /// <summary>What the player reads; content knows it by <see cref="AssetName"/>.</summary>
    public new string Name => _name.GetOrDefault(_fallbackName);
    public string AssetName => base.Name;
    public string LocalizedNameTerm => _name.Term.GetOrDefault(_fallbackName);
    public TermRef NameLocalizedString => _name;
    public string Description => _description.GetOrDefault(_fallbackDescription);
    public Sprite? Icon => _icon;
    public int BeautyScore => _beautyScore;

    /// <summary>For a building half its width in metres, for a decoration the cells that it covers.</summary>
    public int Width => _width;

    /// <inheritdoc cref="Width"/>
    public int Depth => _depth;
    public BuildableCategory Category => _category;
    public bool ShowToggle => _showToggle;
    public TermRef CantDeconstructTooltip => _cantDeconstructTooltip;
    public ProjectProperties? HaulToConstructibleProjectProperties => _haulToConstructibleProjectProperties;
    public ProjectProperties? ConstructionProjectProperties => _constructionProjectProperties;
    public CountedItemProperty[] RequiredResources => _requiredResources;
    public bool RequiresMooringPoint => _requiresMooringPoint;
    public float Weight => _weight;
    public bool IgnoreWeight => _ignoreWeight;
    public bool IgnoreWeightForPlacement => _ignoreWeightForPlacement;
    public bool IsToggleEnabled => IsUnlocked();
    public bool IsCategoryEnabled => IsUnlocked();
    public bool ShouldDeconstructInstantly => _constructionProjectProperties is null;

    /// <summary>Its place in the build menu, as of the last sorting.</summary>
    public int OrderIndex { get; set; }

    public abstract string SurvivalGuideIdentifier { get; }

    /// <summary>The drawer that its card lies in.</summary>
    public abstract PanelID PanelID { get; }

    public abstract void ActivateCursor(CursorManager.CursorEvent? deactivatedCallback);

    public abstract bool ReturnCanBePlaced(Community community, bool checkResources = true);

    public abstract string ExplainRefusal();

    public override string GetName() => Name;

    public override string GetDescription() => Description;

    public override Sprite? GetIcon() => _icon;

    public override void ShowTooltip(SceneObject trigger, bool delayed) =>
        GameManager.UIManager.OrNull()?.StartBuildableTooltipTimer(this, trigger, delayed);

    public override void HideTooltip() => GameManager.UIManager.OrNull()?.ResetBuildableTooltipTimer(this);

    public string GetDefaultEnglishName() => Texts.GetIn("English", _name.Term ?? "") ?? _fallbackName;

    /// <summary>
    /// Such a name is not the player's own, and so follows the language.
    /// A blank one counts too: the prompt opens empty, and nothing is left without a name.
    /// </summary>
    public bool IsDefaultName(string name) => string.IsNullOrWhiteSpace(name) || name == Name || name == GetDefaultEnglishName();

    public string GetFootprint() => _footprintString ??= $"{_width}x{_depth}";

    public virtual float GetWeightModeWeight()
    {
        if (_ignoreWeight) return 0;
        return BuildableSettings.Current.WeightMode == BuildableSettings.WeightModes.Items
            ? _requiredResources.Sum(entry => entry.ItemProperties.Weight * entry.Amount)
            : _weight;
    }

    /// <summary>What the town weighs more once it is placed, with all that comes with it.</summary>
    public virtual float GetPlacedWeight() => GetWeightModeWeight();

    public virtual CountedItemProperty[] ReturnTooltipRequiredResources(bool isUpgrade = false) => _requiredResources;

    public virtual bool TryGetEnergyCost(out float cost)
    {
        cost = 0;
        return false;
    }

    public virtual int ReturnBuildableTooltipBeautyScore() => _beautyScore;

    /// <summary>The seconds that one builder needs once all materials are there.</summary>
    public float GetConstructionTime()
    {
        var tasks = ProjectSettings.Instance.BuildBuildableProperties?.TaskQueue;
        var secondsPerItem = tasks?.OfType<MoveConstructionResource>().FirstOrDefault()?.Duration ?? FallbackSecondsPerItem;
        return secondsPerItem * _requiredResources.Sum(entry => entry.Amount);
    }

    /// <summary>The description with "%NAME%" filled in.</summary>
    public string GetNamedDescription() => Description.Replace("%NAME%", $"<b>{Name}</b>", StringComparison.OrdinalIgnoreCase);
}

namespace WrackleGame;

[Flags]
public enum TechTreeRequirementFlags
{
    None = 0,

    /// <summary>Until it is met, the node's name and pictures are masked.</summary>
    Unknown = 1,

    /// <summary>It has no badge on the node, and no line in the panel once it is met.</summary>
    Hidden = 2,
}

/// <summary>What a node asks for besides the nodes before it. It holds no state: every answer is worked out when asked.</summary>
public abstract class TechTreeRequirement : IIconProvider
{
    [Authored] TechTreeRequirementFlags _flags;

    public TechTreeRequirementFlags Flags => _flags;

    /// <summary>After this event the answer may be another, beyond those that the panel hears anyway.</summary>
    public virtual GameEventType? UpdateGUIEvent => null;

    /// <summary>The picture and words that all of its kind share.</summary>
    protected TechTreeRequirementProvider? Provider => GameSettings.Installed?.TechTree.ReturnProvider(this);

    /// <summary>What pages and panels say of all that this game can't bring.</summary>
    public static string? OnlyInStory =>
        WorldManager.GameMode == GameMode.Classic ? Texts.Get("Research_OnlyInStory") : null;

    /// <summary>Only the story can meet it, and this game has none.</summary>
    public bool IsOutOfReach => NeedsStory && OnlyInStory is not null && !IsMet();

    protected virtual bool NeedsStory => false;

    public abstract bool IsMet();

    /// <summary>The number beside its picture.</summary>
    public virtual bool TryGetAmount(out int amount)
    {
        amount = 0;
        return false;
    }

    public virtual Sprite? GetIcon() => Provider?.Icon;

    /// <summary>Its line in the panel.</summary>
    public string GetText() => IsOutOfReach ? OnlyInStory! : Describe();

    protected abstract string Describe();

    public string GetTooltip(TooltipBuilder tooltipBuilder) => GetText();
}

/// <summary>How one kind of requirement is shown.</summary>
public sealed class TechTreeRequirementProvider : IChecked
{
    static readonly string[] Kinds =
    [
        nameof(AssignmentRequirement), nameof(BackgroundRequirement), nameof(KnowledgeRequirement),
        nameof(QuestCompletedRequirement), nameof(StoryRequirement),
    ];

    [Authored] string _requirement = "";
    [Authored] TermRef _description;
    [Authored] Sprite? _icon;

    public Sprite? Icon => _icon;

    public bool IsProviderFor(TechTreeRequirement requirement) => requirement.GetType().Name == _requirement;

    public string Describe(string name = "", int amount = 0) =>
        _description.Text.Replace("%NAME%", name).Replace("%AMOUNT%", $"{amount}");

    public IEnumerable<string> FindFaults() =>
        Kinds.Contains(_requirement) ? [] : [$"'{_requirement}' is no kind of requirement: {string.Join(", ", Kinds)}"];
}

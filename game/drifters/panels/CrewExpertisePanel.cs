using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>
/// What the backgrounds of a few drifters add up to: an entry for each attribute that a crew can be chosen for.
/// </summary>
public sealed class CrewExpertisePanel : UiElement
{
    [Authored] ChildBehaviourCache<CrewExpertisePanelEntry> _entries = null!;

    public void Initialize(IReadOnlyList<AgentDescriptor> crew)
    {
        var sheet = AgentDescriptor.GetProperties().AttributeProperties;
        var backgrounds = crew.SelectMany(drifter => new[] { drifter.PastBackground!, drifter.PresentBackground! }).ToList();
        _entries.Reset();
        foreach (var type in ReturnAttributeTypes())
            if (sheet.ReturnAttribute(type) is { ShowInRerollDropdown: true })
                _entries.Get(true).Initialize(sheet, type, backgrounds.Sum(background => background.ReturnModifier(type)),
                    backgrounds.Sum(background => background.ReturnAffinity(type)));
        _entries.Trim();
    }
}

public sealed class CrewExpertisePanelEntry : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] DrifterAttributeTooltipElement _line = null!;

    public void Initialize(DrifterAttributes sheet, AttributeType type, int modifier, int affinity)
    {
        _icon.Sprite = sheet.ReturnAttribute(type)!.Icon;
        _line.SetModifier(sheet, type, modifier, affinity);
    }
}

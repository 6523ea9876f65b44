/*
 * Fills a table page from one array of attribute types: the header gets an icon for each type and
 * a row gets a field for each, both in the array's order, so a column number means the same
 * attribute in both. DrifterPanelBase decides when: the header on opening, the rows when other
 * drifters come into view or a listed event has arrived.
 */
using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>Who is good at what, and the place to spend points: a column for each attribute.</summary>
public sealed class DrifterExpertisePanel : DrifterPanelBase
{
    [Authored] AttributeType[] _displayedAttributes = [];
    [Authored] ChildBehaviourCache<DrifterExpertiseIconContainer> _expertiseIconCache = new();

    protected override GameEventType[] Changes { get; } = [GameEventType.AgentAttributeLeveled, GameEventType.AgentLevelGained];

    protected override int ColumnCount => _displayedAttributes.Length;

    protected override void FillHeader()
    {
        _expertiseIconCache.Reset();
        foreach (var type in _displayedAttributes) _expertiseIconCache.Get(active: true).Initialize(type);
        _expertiseIconCache.Trim();
    }

    /// <summary>
    /// The page's row prefab must carry a DrifterExpertiseRow, or the cast throws.
    /// </summary>
    protected override void FillRow(DrifterRow row, Agent drifter) =>
        ((DrifterExpertiseRow)row).Initialize(drifter, _displayedAttributes);
}

/// <summary>The sign of an attribute above its column.</summary>
public sealed class DrifterExpertiseIconContainer : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Tooltip _tooltip = null!;

    public void Initialize(AttributeType type)
    {
        var attribute = AgentDescriptor.GetProperties().AttributeProperties.ReturnAttribute(type)!;
        (_icon.Sprite, _tooltip.LocalizedText) = (attribute.Icon, attribute.Name);
    }
}

/*
 * Fills one info box in answer to events. While enabled it listens for three types of question,
 * and OnQuestion passes each on to the method for an attribute, an assignment or a food. These end
 * in Show, which sets all the fields together, so nothing of the former subject is left beside the
 * new one.
 */
namespace WrackleGame;

/// <summary>Says what the attribute, the duty or the food under the cursor is.</summary>
public sealed class DrifterFieldInfo : UiElement
{
    static readonly GameEventType[] Questions =
        [GameEventType.AgentAttributeInfo, GameEventType.AgentAssignmentInfo, GameEventType.AgentDietInfo];

    [Authored] Image _icon = null!;
    [Authored] Ink? _signInk;
    [Authored] Label _title = null!, _description = null!, _tooltip = null!;

    protected override void OnEnabled()
    {
        foreach (var type in Questions) GameEventDispatcher.AddListener(type, OnQuestion);
    }

    protected override void OnDisabled()
    {
        foreach (var type in Questions) GameEventDispatcher.RemoveListener(type, OnQuestion);
        // Emptied here, so that the box doesn't come back with an old answer.
        Show(null, null, "", "", "");
    }

    public void SetAttributeInfo(Agent agent, DrifterAttributes.AttributeType type)
    {
        var sheet = agent.Attributes;
        // An attribute that the sheet doesn't have leaves the former text standing.
        if (!sheet.TryReturnAttribute(type, out var attribute)) return;
        Show(attribute.Icon, _signInk, $"{attribute.Name.Text}: {sheet.ReturnTotalAttributePoints(type)}",
            attribute.Description.Text, DrifterAttributes.ReturnDetailedTooltipText(sheet, attribute, type));
    }

    public void SetAssignmentInfo(Agent? agent, AssignmentType type)
    {
        if (ProjectSettings.Instance.ReturnAssignmentSetting(type) is not { } duty) return;
        // Without a drifter the tooltip is worked out from the general attribute properties
        // instead of a personal sheet.
        var sheet = agent.OrNull()?.Attributes ?? AgentDescriptor.GetProperties().AttributeProperties;
        Show(duty.Sprite, _signInk, duty.Name.Text, duty.Description.Text, duty.GetTooltip(sheet, ""));
    }

    public void SetDietInfo(ItemProperties food) =>
        Show(food.InventorySprite, null, food.LocalizedName, food.ReturnCategory(), food.ReturnStats());

    void OnQuestion(GameEvent? gameEvent)
    {
        // Told apart by class, since a duty's event has the same type as a question about a
        // drifter's assignment. It is no AgentEvent, so the next line ends the call for it.
        if (gameEvent is AgentDutyInfoEvent column) SetAssignmentInfo(null, column.AssignmentType);
        if (gameEvent is not AgentEvent news) return;
        // The sender must name the agent here, and the item for a diet question. The last branch
        // needs no test of its own, because only three types are listened for.
        if (news.EventType == GameEventType.AgentAttributeInfo) SetAttributeInfo(news.Agent!, news.Attribute);
        else if (news.EventType == GameEventType.AgentAssignmentInfo) SetAssignmentInfo(news.Agent, news.AssignmentType);
        else SetDietInfo(news.ItemProperties!);
    }

    void Show(Sprite? icon, Ink? ink, string title, string description, string details) =>
        (_icon.Sprite, _icon.Ink, _title.Text, _description.Text, _tooltip.Text) = (icon, ink, title, description, details);
}

/// <summary>Asks about a duty as such, which is no drifter's.</summary>
public sealed class AgentDutyInfoEvent(AssignmentType assignmentType) : GameEvent(GameEventType.AgentAssignmentInfo)
{
    public AssignmentType AssignmentType => assignmentType;
}

/*
 * Heads a column of duty boxes and passes clicks, submits and steps on to the panel, which changes
 * that duty for all its rows. Without a panel the icon still names the duty and shows its tooltip,
 * but steps do nothing. The tooltip builds its text from the same setting when it is asked for it.
 */
namespace WrackleGame;

/// <summary>The sign of a duty above its column. In the standing orders a click on it steps the whole column.</summary>
public sealed class AssignmentIcon : UIComponent, IPointerClickHandler, ISubmitHandler, ISubmitInfo, IStepped
{
    [Authored] TermRef _raiseHint;
    [Authored] Image _assignmentImage = null!;
    [Authored] AssignmentTooltip _tooltip = null!;

    AssignmentPanel? _assignmentPanel;
    AssignmentType _assignment;

    public TermRef SubmitHint => _raiseHint;

    public void Initialize(AssignmentPanel? panel, AssignmentSetting setting)
    {
        (_assignmentPanel, _assignment, _assignmentImage.Sprite) = (panel, setting.Type, setting.Sprite);
        SceneObject.Name = $"Assignment{setting.Type}";
        _tooltip.Initialize(setting);
    }

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        new AgentDutyInfoEvent(_assignment).Dispatch();
    }

    public void OnPointerClick(PointerEvent e)
    {
        // The secondary button lowers the column and the primary one raises it; the middle button
        // is left out, as it would otherwise count as a raise.
        if (e.Button != MouseButton.Middle) Step(increase: !e.IsSecondary);
    }

    public void OnSubmit(UiEvent e) => Step(increase: true);

    /// <summary>
    /// Tells the panel whether to offer its decrease action while this icon is selected. It doesn't
    /// look at the boxes, so a column already at its lowest still answers true.
    /// </summary>
    public bool CanStep(bool increase) => _assignmentPanel.Exists();

    public void Step(bool increase) => _assignmentPanel.OrNull()?.UpdatePriorityForAllEntries(increase, _assignment);
}

/// <summary>What a duty is, where it is done, and what helps with it.</summary>
public sealed class AssignmentTooltip : Tooltip
{
    AssignmentSetting? _setting;

    public void Initialize(AssignmentSetting setting) => _setting = setting;

    /// <summary>
    /// Empty until Initialize has run.
    /// </summary>
    protected override string ParsedText() => _setting is null ? "" : _setting.GetTooltip(
        AgentDescriptor.GetProperties().AttributeProperties,
        $"<style=\"Tooltip Name\">{_setting.Name.Text}</style>\n{_setting.Description.Text}");
}

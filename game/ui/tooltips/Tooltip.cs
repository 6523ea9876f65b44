namespace WrackleGame;

/// <summary>Says what the part of the UI is that the pointer rests on.</summary>
public class Tooltip : TooltipTriggerBase, ITooltipProvider
{
    [Authored("text")] TermRef _localizedText;
    [Authored] string _fallbackText = "";

    public TermRef LocalizedText { get => _localizedText; set => _localizedText = value; }

    /// <summary>Shown without a term: a text that code has put together.</summary>
    public string FallbackText { get => _fallbackText; set => _fallbackText = value; }

    /// <summary>Off, it keeps silent.</summary>
    public bool IsEnabled { get; set; } = true;

    public string GetTooltipText() => _localizedText.Text.GetOrDefault(_fallbackText);

    /// <summary>With the shortcut of the button, and what the panel around it knows, filled in.</summary>
    protected virtual string ParsedText()
    {
        var text = TextManager.ReplaceHotkey(GetTooltipText(), Get<UIInteractable>()?.CtlmapAction ?? UIInteractable.NoAction);
        return GetInParents<ITextVariables>()?.ReplaceVariables(text) ?? text;
    }

    /// <summary>What is greyed also says why.</summary>
    public virtual string GetTooltip(TooltipBuilder tooltipBuilder)
    {
        var (text, reason) = (ParsedText(), Get<NonInteractableTooltipBase>()?.Reason ?? "");
        return reason == "" ? text : text == "" ? reason : $"{text}\n<color=bad>{reason}</color>";
    }

    /// <summary>Whoever leafs through a panel's tabs has come for the page below them.</summary>
    public bool StandsAbove => IsShownForSelection && GetInParents<ToggleTabs>().Exists();

    public bool StandsLeft => Neighbour.Exists();

    [OnlyAlive] RectTransform? Neighbour => GetInParents<ITooltipNeighbour>()?.BesideTooltips;

    /// <summary>For keys and a gamepad, which have no pointer, it stands at the element itself.</summary>
    public virtual Vector2 GetPosition()
    {
        if (Neighbour is { } open) return new(open.ScreenRect.Min.X, RectTransform.ScreenRect.Center.Y);
        if (!IsShownForSelection && !WrackleInputManager.IsJoystick) return WrackleInputManager.UIPosition;
        var middle = Transform.ToWorld(new(RectTransform.Rect.Center, 0));
        return new(middle.X, middle.Y);
    }

    // The page of a tab that was just chosen shows what the tooltip says, and lies beneath it.
    protected override void OnCreated()
    {
        if (Get<Toggle>() is { } tab)
            tab.ValueChanged.Add(isOn =>
            {
                if (isOn && tab.Group.Exists()) TooltipPanel.HideTooltip(this);
            });
    }

    protected override void OnPointerEnter()
    {
        if (IsEnabled) TooltipPanel.ShowTooltip(this, delayed: true);
    }

    protected override void OnPointerExit() => TooltipPanel.HideTooltip(this);
}

namespace WrackleGame;

/// <summary>One alert in a panel: its sign, a few words, and the whole story as a tooltip.</summary>
public sealed class PlaceableAlertIcon : Component
{
    [Authored] Image _image = null!;
    [Authored] Label? _descriptiveText;
    [Authored] Tooltip? _tooltip;
    [Authored(Default = "red")] Ink _majorInk = null!;
    [Authored(Default = "soft_ink")] Ink _minorInk = null!;

    string _topic = "";

    public PlaceableAlertProperties? Alert { get; private set; }

    /// <summary>The one that its work waits for.</summary>
    public AssignmentSetting? Duty { get; private set; }

    // A number in it changes while the alert stays.
    protected override void OnLateFrame()
    {
        if (Alert?.Summary.Text is { } text && text.Contains('%', StringComparison.Ordinal)) UpdateText(text);
    }

    /// <param name="about">What it speaks of, if that isn't what one looks at.</param>
    /// <param name="duty">That of the drifters for whom work waits.</param>
    public void Initialize(PlaceableAlertProperties? alert, string name, string? about = null, AssignmentSetting? duty = null)
    {
        if (alert is null)
        {
            Log.Error($"Malfunction properties for {name} were null.", this);
            return;
        }
        (Alert, Duty) = (alert, duty);
        SceneObject.SetActive(true);
        _image.OverrideSprite = alert.UIIconProperties.Sprite;
        // The same colour as on the disc above the roof, where there is one.
        _image.Ink = (alert.WorldIconProperties.Sprite as DiscIcon)?.Ink
            ?? (alert.Alert == PlaceableAlertProperties.AlertType.Major ? _majorInk : _minorInk);
        _topic = string.IsNullOrEmpty(about) ? "" : $"<b>{about}:</b> ";
        UpdateText(alert.Summary.Text);
        if (_tooltip.Exists()) _tooltip.LocalizedText = alert.UIIconProperties.TooltipText;
    }

    void UpdateText(string text)
    {
        if (_descriptiveText.Exists())
            _descriptiveText.Text = _topic + (GetInParents<ITextVariables>()?.ReplaceVariables(text) ?? text);
    }
}

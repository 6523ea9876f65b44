namespace WrackleGame;

/// <summary>One alert in a panel: its sign, a sentence, and more about it as a tooltip.</summary>
public sealed class PlaceableAlertIcon : Component, ITextVariables
{
    [Authored] Image _image = null!;
    [Authored] Label? _descriptiveText;
    [Authored] Tooltip? _tooltip;
    [Authored(Default = "red")] Ink _majorInk = null!;
    [Authored(Default = "soft_ink")] Ink _minorInk = null!;

    public Malfunction Malfunction { get; private set; }

    /// <summary>One for each, and no more.</summary>
    public static void Fill(ChildBehaviourCache<PlaceableAlertIcon> icons, IEnumerable<Malfunction> malfunctions)
    {
        icons.Reset(activateParent: true);
        foreach (var malfunction in malfunctions) icons.Get(active: true).Initialize(malfunction);
        icons.Trim();
    }

    public void Initialize(Malfunction malfunction)
    {
        Malfunction = malfunction;
        var alert = malfunction.Alert;
        SceneObject.SetActive(true);
        _image.OverrideSprite = alert.UIIconProperties.Sprite;
        // The same colour as on the disc above the roof, where there is one.
        _image.Ink = (alert.WorldIconProperties.Sprite as DiscIcon)?.Ink
            ?? (alert.Alert == PlaceableAlertProperties.AlertType.Major ? _majorInk : _minorInk);
        if (_descriptiveText.Exists()) _descriptiveText.Text = malfunction.Summary;
        if (_tooltip.Exists()) _tooltip.LocalizedText = alert.UIIconProperties.TooltipText;
    }

    public string ReplaceVariables(string text) => Malfunction.Describe(text);
}

namespace WrackleGame;

/// <summary>Several small things that the tech tree shows as one.</summary>
public sealed class ResearchUnlockableGroup : ResearchUnlockable
{
    [Authored] TermRef _name;
    [Authored] TermRef _description;
    [Authored] Sprite? _icon;
    [Authored] ResearchUnlockable[] _unlockables = [];

    public override Types Type => Types.UnlockableGroup;
    public IReadOnlyList<ResearchUnlockable> Unlockables => _unlockables;

    public override string GetName() => _name.Text;

    /// <summary>Its members fill in the placeholders.</summary>
    public override string GetDescription()
    {
        var providers = _unlockables.OfType<ITextParameters>().ToList();
        providers.ForEach(Texts.AddProvider);
        var text = _description.Text;
        providers.ForEach(Texts.RemoveProvider);
        return text;
    }

    public override Sprite? GetIcon() => _icon;

    public override string GetTooltip(TooltipBuilder tooltipBuilder) => $"<b>{GetName()}</b>\n{GetDescription()}";

    public override void Unlock() => Array.ForEach(_unlockables, member => member.Unlock());

    public override bool IsUnlocked() => Array.TrueForAll(_unlockables, member => member.IsUnlocked());

    public override bool Contains(Unlockable unlockable) => _unlockables.Contains(unlockable);
}

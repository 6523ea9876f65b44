namespace WrackleGame;

/// <summary>Puts the player's own keys and buttons into texts: "{CTLM:93,102}" shows what works these two actions.</summary>
public sealed class CtlmapLocalizationParamsManager : Component, ITextParameters
{
    const string CTLMAP_PREFIX = "CTLM:";

    [Authored] CtlmapGlyphProvider _glyphProvider = null!;
    /// <summary>For actions whose keys the player has given to others.</summary>
    [Authored] TermRef _unbound = new("Input_Unbound");

    public string? GetParameterValue(string name)
    {
        if (!name.StartsWith(CTLMAP_PREFIX, StringComparison.Ordinal)) return null;
        using var actionIds = ListPool<int>.Get();
        name[CTLMAP_PREFIX.Length..].SplitInt(',', actionIds);
        if (_glyphProvider.TryGetActionsParameterValue(actionIds, out var value)) return value;
        var titles = actionIds.Select(id => InputPlayer.First.ActionOf(id)?.Title.Text).Distinct();
        return _unbound.Text.Replace("%ACTION%", string.Join(", ", titles), StringComparison.Ordinal);
    }

    protected override void OnEnabled() => Texts.AddProvider(this);

    protected override void OnDisabled() => Texts.RemoveProvider(this);
}

namespace WrackleGame;

/// <summary>Puts the player's own keys and buttons into texts: "{CTLM:93,102}" shows what works these two actions.</summary>
public sealed class CtlmapLocalizationParamsManager : Component, ITextParameters
{
    const string CTLMAP_PREFIX = "CTLM:";

    [Authored] CtlmapGlyphProvider _glyphProvider = null!;

    public string? GetParameterValue(string name)
    {
        if (!name.StartsWith(CTLMAP_PREFIX, StringComparison.Ordinal)) return null;
        using var actionIds = ListPool<int>.Get();
        name[CTLMAP_PREFIX.Length..].SplitInt(',', actionIds);
        return _glyphProvider.TryGetActionsParameterValue(actionIds, out var value) ? value : null;
    }

    protected override void OnEnabled() => Texts.AddProvider(this);

    protected override void OnDisabled() => Texts.RemoveProvider(this);
}

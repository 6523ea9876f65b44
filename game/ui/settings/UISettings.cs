namespace WrackleGame;

/// <summary>What the whole UI shares.</summary>
public sealed partial class UISettings : Asset
{
    /// <summary>Seconds that the pointer rests before a tooltip shows.</summary>
    [Authored] float _tooltipDelay = 0.5f;
    [Authored] bool _showMissingLocalizationWarnings;
    [Authored] DialogProperties _saveFailedDialogProperties = null!;
    [Authored] DialogProperties _leaveUnsavedDialogProperties = null!;
    [Authored] DialogProperties _revertChangesDialogProperties = null!;
    [Authored] DialogProperties _externalLinkDialogProperties = null!;
    [Authored] SaveDialogProperties _overwriteSaveProperties = null!;
    [Authored] DialogProperties _inputSaveName = null!;
    [Authored] DialogProperties _inputNameChange = null!;
    [Authored(Default = "rename_drifter")] DialogProperties _inputNameChangeAgent = null!;
    [Authored(Default = "free_gull")] DialogProperties _freeSeagullDialogProperties = null!;
    /// <summary>Typed in the running game, it unlocks the developer panel. Empty, nothing does.</summary>
    [Authored] string _devToolsCode = "";

    public string DevToolsCode => _devToolsCode;
    public float TooltipDelay => _tooltipDelay;
    public DialogProperties SaveFailedDialogProperties => _saveFailedDialogProperties;
    public DialogProperties LeaveUnsavedDialogProperties => _leaveUnsavedDialogProperties;
    public DialogProperties RevertChangesDialogProperties => _revertChangesDialogProperties;
    public DialogProperties ExternalLinkDialogProperties => _externalLinkDialogProperties;
    public SaveDialogProperties OverwriteSaveProperties => _overwriteSaveProperties;
    public DialogProperties InputSaveName => _inputSaveName;
    public DialogProperties InputNameChange => _inputNameChange;
    public DialogProperties InputNameChangeAgent => _inputNameChangeAgent;
    public DialogProperties FreeSeagullDialogProperties => _freeSeagullDialogProperties;

    /// <summary>Marks fallback texts where they are shown; translators switch it on.</summary>
    public bool ShowMissingLocalizationWarnings
    {
        get => _showMissingLocalizationWarnings;
        set => _showMissingLocalizationWarnings = value;
    }
}

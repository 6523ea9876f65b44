namespace WrackleGame;

/// <summary>Who speaks a node, and what the player may do meanwhile.</summary>
public sealed record DialoguePanelOptions
{
    /// <summary>None leaves the word to the main speaker.</summary>
    [Authored("role")] public DialogueContext.ActorType SpeakerOverride;
    [Authored("showPortrait")] public bool ShowSpeakerPortrait = true;
    [Authored("portrait")] public Sprite? SpeakerPortraitOverride;
    [Authored("name")] public TermRef SpeakerNameOverride;

    public Activity SpeakerPortraitActivity { get; init; } = Activity.DynamicPortrait;
    public bool PauseGame { get; init; }
    public bool BlockGameInputs { get; init; }
    public bool BlockTownMovement { get; init; } = true;
    public UIElementsLayerID BlockUILayersInputs { get; init; }
    public UIElementsLayerID HideUILayers { get; init; }
}

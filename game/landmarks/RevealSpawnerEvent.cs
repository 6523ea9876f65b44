namespace WrackleGame;

/// <summary>The story points to a place on the chart. Whoever takes the event disposes of it when done with it.</summary>
public sealed class RevealSpawnerEvent() : GameEvent(GameEventType.RevealSpawner)
{
    /// <summary>Seconds in which a player sees where it is.</summary>
    public const float TimeToLook = 2;

    static readonly PerProcess<Stack<RevealSpawnerEvent>> Free = new(() => []);

    public ISpawner? Spawner { get; private set; }

    /// <summary>Said before and after the chart pans there.</summary>
    public DialogueTrigger? PrePanDialogue { get; private set; }
    public DialogueTrigger? PostPanDialogue { get; private set; }

    public bool IsScene => PrePanDialogue is not null || PostPanDialogue is not null;

    public bool Says(IDialogueInteractable? talk) => talk is not null && (talk == PrePanDialogue || talk == PostPanDialogue);

    /// <summary>Seconds until the chart returns to the town.</summary>
    public float CenterOnTownheartWaitTime { get; private set; }
    public bool OpenMapIfInactive { get; private set; }

    public static RevealSpawnerEvent GetInstance() => Free.Value.TryPop(out var used) ? used : new();

    public static void Dispatch(ISpawner spawner, DialogueTrigger? prePanDialogue, DialogueTrigger? postPanDialogue) =>
        GetInstance().Fill(spawner, prePanDialogue, postPanDialogue, 0, openMapIfInactive: true).Dispatch();

    public static void Dispatch(
        ISpawner spawner, float centerOnTownheartWaitTime = TimeToLook, bool openMapIfInactive = true) =>
        GetInstance().Fill(spawner, null, null, centerOnTownheartWaitTime, openMapIfInactive).Dispatch();

    public override void Dispose()
    {
        base.Dispose();
        if (Spawner is not null) Free.Value.Push(Fill(null, null, null, 0, openMapIfInactive: true));
    }

    RevealSpawnerEvent Fill(ISpawner? spawner, DialogueTrigger? before, DialogueTrigger? after,
        float wait, bool openMapIfInactive)
    {
        (Spawner, PrePanDialogue, PostPanDialogue) = (spawner, before, after);
        (CenterOnTownheartWaitTime, OpenMapIfInactive) = (wait, openMapIfInactive);
        return this;
    }
}

using System.Collections;

namespace WrackleGame;

// The story shows a place on the chart; and the way out of a sea without a story into another.
public sealed partial class WorldMap
{
    [Authored] TransformPositionTweener _worldCameraPositionTweener = null!;
    [Authored] DialogProperties _nextBiomeDialog = null!;

    /// <summary>The reveal that waits, and the one that is going on.</summary>
    RevealSpawnerEvent? _revealLandmarkEvent, _reveal;

    public bool IsRevealing => _reveal is not null;

    /// <summary>There is another sea to move on to: a story has only its own.</summary>
    public static bool HasNextBiome => World.TileProperties.GameMode == GameMode.Classic;

    /// <summary>The talk belongs to a reveal that isn't over, or that still waits for the player.</summary>
    public bool WillSay(IDialogueInteractable? talk) =>
        _reveal?.Says(talk) is true || _revealLandmarkEvent?.Says(talk) is true;

    /// <summary>The place that is being shown is spoken of.</summary>
    public bool IsInScene => _reveal is { IsScene: true };

    public void OpenNextBiomePopup() => PopUpDialog.Instance?.TryOpenPopUpDialog(
        _nextBiomeDialog, MoveRegionTooltipButton.WithCost(_nextBiomeDialog.ReturnMessage()), OnBiomeDialogResponse);

    void OnBiomeDialogResponse(bool confirmed)
    {
        if (confirmed) LoadingScreen.LoadTask(MoveToNextBiomeTask, _fadeColor, _fadeTime, "Load Next Biome");
    }

    void MoveToNextBiomeTask()
    {
        StopAllMovement();
        Community.PlayerCommunity!.StopNonInteractableProjects(Vector3.Zero, 0);
        // As a new game begins: with its weather, its start tile, and those that follow in their order.
        WeatherManager.Instance?.BeginAnew();
        World.BeginAnew();
        if (StoryManager.TryGetScenarioInstance(out var scenario)) StoryManager.StartScenario(scenario);
        var (position, rotation) = (World.TownheartWorldPosition, World.TownheartRotation);
        _townheart.Teleport(position, rotation);
        CameraController.Instance!.LoadPreset(overridePosition: true);
        InitializeCameraPositionAndRotation();
        _worldCameraController.ZoomController.SetZoom(0, overwriteDesiredZoom: true);
        MovementEvent.DispatchTownheartMove(position, position, rotation, rotation, 0);
        (_startPosition, _startRotation) = (position, rotation);
        Deactivate();
    }

    void OnRevealLandmark(GameEvent? gameEvent)
    {
        DropPendingReveal();
        _revealLandmarkEvent = gameEvent as RevealSpawnerEvent;
        RevealLandmark();
    }

    /// <summary>Somebody leads the player to the chart. It opens once he isn't busy, if it is still wanted then.</summary>
    public void OpenInTime(Func<bool> isWanted) => Routines.Start(WaitForPlayer(isWanted), GameManager.WorldMapManager);

    IEnumerator WaitForPlayer(Func<bool> isWanted)
    {
        while (isWanted() && !IsOpen && WrackleInputManager.IsPlayerBusy) yield return null;
        if (isWanted() && !IsOpen) Open();
    }

    /// <summary>
    /// A request waits for a fade, for the reveal before it and, while the chart is closed, for the player who is busy.
    /// </summary>
    void RevealLandmark()
    {
        if (_revealLandmarkEvent is not { Spawner: { } spawner } request || _isChangingState || IsRevealing) return;
        if (!IsOpen && request.OpenMapIfInactive) OpenInTime(isWanted: () => _revealLandmarkEvent == request);
        else if (!IsOpen) DropPendingReveal();
        else
        {
            (_reveal, _revealLandmarkEvent) = (request, null);
            var routine = RevealSpawnerRoutine(
                spawner, request.PrePanDialogue, request.PostPanDialogue, request.CenterOnTownheartWaitTime);
            MBCoroutine.Start(routine, this).Completed.Add(OnRevealSpawnerRoutineCompleted);
        }
    }

    void DropPendingReveal()
    {
        _revealLandmarkEvent?.Dispose();
        _revealLandmarkEvent = null;
    }

    IEnumerator RevealSpawnerRoutine(ISpawner spawner, DialogueTrigger? prePanDialogue, DialogueTrigger? postPanDialogue,
        float centerOnTownheartWaitTime)
    {
        AddMovementBlocker(this);
        if (prePanDialogue is not null) yield return prePanDialogue.TriggerRoutine();
        var effect = TryReturnPointOfInterest(out var poi, spawner) && poi.InitializeReveal() ? poi.RevealRoutine() : null;
        if (effect is null) spawner.ClearFogOfWar();
        _worldCameraController.Enabled = false;
        yield return PanTo(spawner.WorldPosition.Leveled());
        yield return effect ?? (object?)postPanDialogue?.TriggerRoutine() ?? Wait.RealSeconds(centerOnTownheartWaitTime);
        yield return PanTo(_townheart.Position);
        CenterOnTownheart();
    }

    IEnumerator PanTo(Vector3 position)
    {
        var pan = _worldCameraPositionTweener;
        pan.Initialize(position);
        return Tweener.TweenRoutine(pan.Duration, pan.Easing, true, pan);
    }

    void OnRevealSpawnerRoutineCompleted(MBCoroutine routine, bool stopped)
    {
        _reveal?.Dispose();
        _reveal = null;
        _worldCameraController.Enabled = true;
        if (IsOpen) RemoveMovementBlocker(this);
        RevealLandmark();
    }
}

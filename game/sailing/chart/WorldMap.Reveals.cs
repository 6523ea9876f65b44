using System.Collections;

namespace WrackleGame;

// The story shows a place on the chart; and the way out of a world of one's own into the default one.
public sealed partial class WorldMap
{
    [Authored] TransformPositionTweener _worldCameraPositionTweener = null!;
    [Authored] DialogProperties _nextBiomeDialog = null!;

    RevealSpawnerEvent? _revealLandmarkEvent;

    /// <summary>Of the reveal that is going on: said once the chart has panned there.</summary>
    DialogueTrigger? _nextTalk;

    public bool IsRevealing { get; private set; }

    /// <summary>In the default world the move would go nowhere.</summary>
    public static bool HasNextBiome => World.TileProperties != DefaultTileProperties;

    static TileProperties DefaultTileProperties => GameSettings.Instance!.WorldSettings.DefaultTileProperties;

    /// <summary>A reveal that isn't over leads to that talk, also while it waits for the player.</summary>
    public bool WillSay(IDialogueInteractable talk) =>
        talk == _nextTalk || talk == _revealLandmarkEvent?.PrePanDialogue || talk == _revealLandmarkEvent?.PostPanDialogue;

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
        World.UpdateTileProperties(DefaultTileProperties);
        var (position, rotation) = (World.TownheartWorldPosition, World.TownheartRotation);
        _townheart.Teleport(position, rotation);
        CameraController.Instance!.LoadPreset(overridePosition: true);
        InitializeCameraPositionAndRotation();
        _worldCameraController.ZoomController.SetZoom(0, overwriteDesiredZoom: true);
        MovementEvent.DispatchTownheartMove(position, position, rotation, rotation, 0);
        (_startPosition, _startRotation) = (position, rotation);
        Deactivate();
        PlannedCourse = null;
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
        while (isWanted() && !IsOpen && WorldMapManager.WouldInterrupt) yield return null;
        if (isWanted() && !IsOpen) OpenToShow();
    }

    /// <summary>A request waits for a fade, for the reveal before it, and for the player who is busy.</summary>
    void RevealLandmark()
    {
        if (_revealLandmarkEvent is not { Spawner: { } spawner } request || _isChangingState || IsRevealing) return;
        if (!IsOpen && request.OpenMapIfInactive)
        {
            OpenInTime(isWanted: () => _revealLandmarkEvent == request);
            return;
        }
        var talkThere = request.PostPanDialogue;
        var reveal = RevealSpawnerRoutine(spawner, request.PrePanDialogue, talkThere, request.CenterOnTownheartWaitTime);
        DropPendingReveal();
        if (!IsOpen) return;
        (IsRevealing, _nextTalk) = (true, talkThere);
        MBCoroutine.Start(reveal, this).Completed.Add(OnRevealSpawnerRoutineCompleted);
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
        _nextTalk = null;
        yield return effect ?? (object?)postPanDialogue?.TriggerRoutine() ?? Wait.RealSeconds(centerOnTownheartWaitTime);
        CenterOnTownheart();
        yield return PanTo(_townheart.Position);
    }

    IEnumerator PanTo(Vector3 position)
    {
        var pan = _worldCameraPositionTweener;
        pan.Initialize(position);
        return Tweener.TweenRoutine(pan.Duration, pan.Easing, true, pan);
    }

    void OnRevealSpawnerRoutineCompleted(MBCoroutine routine, bool stopped)
    {
        (IsRevealing, _nextTalk) = (false, null);
        _worldCameraController.Enabled = true;
        if (IsOpen) RemoveMovementBlocker(this);
        RevealLandmark();
    }
}

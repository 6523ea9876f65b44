using System.Collections;

namespace WrackleGame;

// The story shows a place on the chart; and the way out of a world of one's own into the default one.
public sealed partial class WorldMap
{
    /// <summary>
    /// A place that was being shown, or about to be, when the town was saved; from where the town lay. A scene of the story isn't
    /// kept: whoever began it does so again.
    /// </summary>
    [Serializable]
    public sealed class ShownPlacePersistentData(Vector3 way)
    {
        readonly Vector3 _way = way;

        public void Restore()
        {
            var position = World.TownheartWorldPosition + _way;
            if (!WorldManager.ReturnWorldBounds().Contains(position.Vector2TopDown())) return;
            var place = World.AllLandmarks.Concat<ISpawner>(World.AllPointsOfInterest)
                .MinBy(each => Vector3.DistanceSquared(each.WorldPosition, position));
            if (place is not null) FinalUpdate.RegisterPlayResumedOneShot(() => RevealSpawnerEvent.Dispatch(place));
        }
    }

    [Authored] TransformPositionTweener _worldCameraPositionTweener = null!;
    [Authored] DialogProperties _nextBiomeDialog = null!;

    RevealSpawnerEvent? _revealLandmarkEvent;

    /// <summary>Of the reveal that is going on: said once the chart has panned there.</summary>
    DialogueTrigger? _nextTalk;

    /// <summary>What the reveal that is going on says before the chart pans, and there.</summary>
    (DialogueTrigger? Before, DialogueTrigger? There) _scene;

    /// <summary>Of a reveal without a scene.</summary>
    ISpawner? _shownPlace;

    public bool IsRevealing { get; private set; }

    /// <summary>In the default world the move would go nowhere.</summary>
    public static bool HasNextBiome => World.TileProperties != DefaultTileProperties;

    static TileProperties DefaultTileProperties => GameSettings.Instance!.WorldSettings.DefaultTileProperties;

    /// <summary>A reveal that isn't over leads to that talk, also while it waits for the player.</summary>
    public bool WillSay(IDialogueInteractable talk) =>
        talk == _nextTalk || talk == _revealLandmarkEvent?.PrePanDialogue || talk == _revealLandmarkEvent?.PostPanDialogue;

    public ShownPlacePersistentData? ReturnShownPlacePersistentData()
    {
        var place = _revealLandmarkEvent is { IsScene: false, Spawner: { } next } ? next : _shownPlace;
        return place is null ? null : new(place.WorldPosition - World.TownheartWorldPosition);
    }

    public bool IsInScene(IDialogueInteractable? talk) => talk is not null && (talk == _scene.Before || talk == _scene.There);

    /// <summary>Nobody else speaks between the lines of a scene.</summary>
    public bool WouldInterruptScene(IDialogueInteractable? talk) => _scene != default && !IsInScene(talk);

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
        if (isWanted() && !IsOpen) Open();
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
        var (talkBefore, talkThere) = (request.PrePanDialogue, request.PostPanDialogue);
        var shownPlace = request.IsScene ? null : spawner;
        var reveal = RevealSpawnerRoutine(spawner, talkBefore, talkThere, request.CenterOnTownheartWaitTime);
        DropPendingReveal();
        if (!IsOpen) return;
        (IsRevealing, _shownPlace, _nextTalk, _scene) = (true, shownPlace, talkThere, (talkBefore, talkThere));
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
        (IsRevealing, _shownPlace, _nextTalk, _scene) = (false, null, null, default);
        _worldCameraController.Enabled = true;
        if (IsOpen) RemoveMovementBlocker(this);
        RevealLandmark();
    }
}

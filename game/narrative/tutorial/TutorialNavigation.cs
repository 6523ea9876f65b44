using static WrackleGame.DialoguePanel;

namespace WrackleGame;

/// <summary>
/// The button beside what a lesson says about the chart. It opens the chart for fingers, whose own button lies under the speech
/// box, and leads every new player to the church.
/// </summary>
public sealed class TutorialNavigation : Component
{
    // The ids of the lessons' lines. All that send the player to the chart for something else than the church share one.
    const string TutorialChurchDialogue = "5f0d1c7be2a84639b1c2a9d07e64f318";
    const string TutorialChurchScoutDialogue = "c93a7e1d40b64f52a86e3d15b07c2f94";
    const string TutorialChartDialogue = "chart";

    const string TutorialChurchAsset = "OldChurch_StartTile";

    /// <summary>Degrees within which the church counts as straight ahead.</summary>
    const float OnCourse = 12;

    [Authored] DialoguePanel _box = null!;
    [Authored] TouchPrompt _prompt = null!;

    LandmarkSpawner? _tutorialChurch;

    public TouchPrompt Prompt => _prompt;

    /// <summary>What to do with the helm to reach a place that lies so many degrees to the right and so far away.</summary>
    public static string SteeringText(float angle, float distance)
    {
        var helm = angle > OnCourse
            ? TutorialActionText("按住前进和右舵对准", "按住前進和右舵對準", "Prompt_Right")
            : angle < -OnCourse ? TutorialActionText("按住前进和左舵对准", "按住前進和左舵對準", "Prompt_Left")
            : TutorialActionText("按住前进", "按住前進", "Prompt_Forward");
        return FormattableString.Invariant($"{helm}   {MathF.Round(distance)} m");
    }

    protected override void OnLateFrame()
    {
        var line = _box is { IsShown: true, IsTyping: false } ? _box.CurrentDialogue?.CurrentNode?.Properties.Guid : null;
        var (text, action) = WorldMapManager.WorldMap is { } map ? ReturnStep(map, line) : default;
        _prompt.Show(text, action, action is null ? 350 : 224, WorldMapManager.WorldMap is { IsOpen: true } ? 271 : 153);
    }

    protected override void OnDisabled() => _prompt.Hide();

    (string? Text, Action? Action) ReturnStep(WorldMap map, string? line)
    {
        var isAboutChurch = line is TutorialChurchDialogue or TutorialChurchScoutDialogue;
        _tutorialChurch = isAboutChurch ? _tutorialChurch ?? FindTutorialChurch() : null;
        if (_tutorialChurch is { } church)
            return map.IsOpen ? ReturnStepOnMap(map, church) : ReturnStepInTown(map, church, line is TutorialChurchScoutDialogue);
        return line is TutorialChartDialogue && WrackleInputManager.IsTouch && !map.IsOpen ? OpenTutorialMap(map) : default;
    }

    static (string Text, Action Action) OpenTutorialMap(WorldMap map) =>
        (TutorialActionText("打开大地图", "打開大地圖", "Prompt_OpenMap"), map.Open);

    (string? Text, Action? Action) ReturnStepInTown(WorldMap map, LandmarkSpawner church, bool isScoutingStep)
    {
        if (church.LandmarkBehaviour?.Landmark.OrNull()?.IsInSwimmingRadius() != true) return OpenTutorialMap(map);
        return isScoutingStep
            ? default
            : (TutorialActionText("查看旧教堂", "查看舊教堂", "Prompt_Find"), FocusTutorialChurch);
    }

    static (string? Text, Action? Action) ReturnStepOnMap(WorldMap map, LandmarkSpawner church)
    {
        // On a course the town steers itself.
        if (map.BoundFor is not null) return default;

        var way = (LandingOf(church) - map.Townheart.Position).Leveled();
        var hasArrived = church.LandmarkBehaviour?.Landmark.OrNull() is { } landmark
            ? landmark.IsInSwimmingRadius(useWorldMapPosition: true)
            : way.Length() < GameplaySettings.ReturnSwimmingRadius();
        if (!hasArrived)
        {
            // As its sign by the ring tells it.
            var distance = MathF.Floor((church.WorldPosition - map.Townheart.Position).Leveled().Length());
            return (SteeringText(Angles.Signed(map.Townheart.Transform.Forward, way, Vector3.UnitY), distance), null);
        }
        return map.CanBeClosed()
            ? (TutorialActionText("返回海面", "返回海面", "Prompt_Return"), () => map.Close())
            : (TutorialActionText("松开推进键停船", "放開推進鍵停船", "Prompt_Stop"), null);
    }

    static LandmarkSpawner? FindTutorialChurch() => WorldManager.TryReturnWorld(out var world)
        ? world.AllLandmarks
            .Where(landmark => landmark.LandmarkBehaviour is Asset { Name: TutorialChurchAsset })
            .MinBy(landmark => Vector3.DistanceSquared(landmark.WorldPosition, world.TownheartWorldPosition))
        : null;

    /// <summary>Where boats tie up at the church.</summary>
    static Vector3 LandingOf(LandmarkSpawner spawner)
    {
        if (spawner.LandmarkBehaviour is not { } behaviour || behaviour.ReturnMooringPoint().OrNull() is not { } mooring)
            return spawner.WorldPosition;
        var offset = behaviour.LandmarkPrefab.Transform.ToLocal(mooring.EntranceTransform.Position);
        return spawner.WorldPosition + Vector3.Transform(offset, spawner.Rotation);
    }

    void FocusTutorialChurch()
    {
        if (_tutorialChurch?.LandmarkBehaviour?.Landmark.OrNull() is not { } church) return;
        if (CameraController.Instance?.CenterOnTransform(church.Transform, church.CameraZoomLevel) == true)
            Log.Info($"Wrackle: focused spawned tutorial church at {church.Transform.Position}");
    }
}

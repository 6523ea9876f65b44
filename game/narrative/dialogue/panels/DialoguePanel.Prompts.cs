namespace WrackleGame;

// The two buttons beside the box: one goes on, for fingers; the other leads a new player to the church.
public sealed partial class DialoguePanel
{
    const string TutorialChurchDialogue = "5f0d1c7be2a84639b1c2a9d07e64f318";
    const string TutorialChurchScoutDialogue = "c93a7e1d40b64f52a86e3d15b07c2f94";
    const string TutorialChurchAsset = "OldChurch_StartTile";

    /// <summary>Degrees within which the church counts as straight ahead.</summary>
    const float OnCourse = 12;

    [Authored] TouchPrompt _advancePrompt = null!, _navigationPrompt = null!;

    LandmarkSpawner? _tutorialChurch;

    public TouchPrompt AdvancePrompt => _advancePrompt;
    public TouchPrompt NavigationPrompt => _navigationPrompt;

    /// <summary>What to do with the helm to reach a place that lies so many degrees to the right and so far away.</summary>
    public static string SteeringText(float angle, float distance)
    {
        var helm = angle > OnCourse
            ? TutorialActionText("按住前进和右舵对准", "按住前進和右舵對準", "Prompt_Right")
            : angle < -OnCourse ? TutorialActionText("按住前进和左舵对准", "按住前進和左舵對準", "Prompt_Left")
            : TutorialActionText("按住前进", "按住前進", "Prompt_Forward");
        return FormattableString.Invariant($"{helm}   {MathF.Round(distance)} m");
    }

    public static string TutorialActionText(string simplified, string traditional, string term) => Texts.Language.Code switch
    {
        "zh-CN" => simplified,
        "zh-TW" => traditional,
        _ => Texts.Get(term),
    };

    void UpdatePrompts()
    {
        if (CurrentDialogue is not { CurrentNode: { } node } || !IsShown)
        {
            HidePrompts();
            return;
        }
        _advancePrompt.Show(WrackleInputManager.IsTouch ? ContinueText(node) : null, DialogueClick, 176, IsMapOpen ? 333 : 95);

        var isScouting = node.Properties.Guid == TutorialChurchScoutDialogue;
        var isGuiding = !IsTyping && (isScouting || node.Properties.Guid == TutorialChurchDialogue);
        _tutorialChurch = isGuiding ? _tutorialChurch ?? FindTutorialChurch() : null;
        var (text, action) = _tutorialChurch is { } church && WorldMapManager.WorldMap is { } map
            ? UpdateTutorialChurchAction(map, church, node.DialoguePanelOptions, isScouting)
            : default;
        _navigationPrompt.Show(text, action, action is null ? 350 : 224, IsMapOpen ? 271 : 153);
    }

    void HidePrompts()
    {
        _advancePrompt.Hide();
        _navigationPrompt.Hide();
    }

    string? ContinueText(IDialogueNode node) =>
        !CanClickOn ? null
        : IsTyping ? TutorialActionText("显示全文", "顯示全文", "Prompt_ShowAll")
        : node.Branches.Count == 0 ? TutorialActionText("关闭对话", "關閉對話", "Prompt_Close")
        : TutorialActionText("继续", "繼續", "Prompt_Continue");

    static LandmarkSpawner? FindTutorialChurch() => WorldManager.TryReturnWorld(out var world)
        ? world.AllLandmarks
            .Where(landmark => landmark.LandmarkBehaviour is Asset { Name: TutorialChurchAsset })
            .MinBy(landmark => Vector3.DistanceSquared(landmark.WorldPosition, world.TownheartWorldPosition))
        : null;

    (string? Text, Action? Action) UpdateTutorialChurchAction(WorldMap map, LandmarkSpawner church, DialoguePanelOptions options,
        bool isScoutingStep)
    {
        var isHeld = options is { BlockTownMovement: true, BlockGameInputs: false };
        var landmark = church.LandmarkBehaviour?.Landmark.OrNull();
        var isInReach = landmark.Exists() && landmark.IsInSwimmingRadius();
        if (!map.IsOpen)
        {
            if (!isInReach) return (TutorialActionText("打开大地图", "打開大地圖", "Prompt_OpenMap"), map.Open);
            if (isHeld) map.AddMovementBlocker(this);
            return isScoutingStep
                ? default
                : (TutorialActionText("查看旧教堂", "查看舊教堂", "Prompt_Find"), FocusTutorialChurch);
        }
        if (isHeld && !isInReach) map.RemoveMovementBlocker(this);
        // She steers herself.
        if (map.BoundFor is not null) return default;

        var way = (LandingOf(church) - map.Townheart.Position).Leveled();
        // As its sign by the ring tells it.
        var distance = MathF.Floor((church.WorldPosition - map.Townheart.Position).Leveled().Length());
        var hasArrived = landmark.Exists()
            ? landmark.IsInSwimmingRadius(useWorldMapPosition: true)
            : way.Length() < GameplaySettings.ReturnSwimmingRadius();
        if (!hasArrived)
            return (SteeringText(Angles.Signed(map.Townheart.Transform.Forward, way, Vector3.UnitY), distance), null);
        if (map.CanBeClosed()) return (TutorialActionText("返回海面", "返回海面", "Prompt_Return"), CloseTutorialMap);
        return (TutorialActionText("松开推进键停船", "放開推進鍵停船", "Prompt_Stop"), null);
    }

    /// <summary>Where boats tie up at it.</summary>
    static Vector3 LandingOf(LandmarkSpawner spawner)
    {
        if (spawner.LandmarkBehaviour is not { } behaviour || behaviour.ReturnMooringPoint().OrNull() is not { } mooring)
            return spawner.WorldPosition;
        var offset = behaviour.LandmarkPrefab.Transform.ToLocal(mooring.EntranceTransform.Position);
        return spawner.WorldPosition + Vector3.Transform(offset, spawner.Rotation);
    }

    static void CloseTutorialMap() => WorldMapManager.WorldMap?.Close();

    void FocusTutorialChurch()
    {
        if (_tutorialChurch?.LandmarkBehaviour?.Landmark.OrNull() is not { } church) return;
        if (CameraController.Instance?.CenterOnTransform(church.Transform, church.CameraZoomLevel) == true)
            Log.Info($"Wrackle: focused spawned tutorial church at {church.Transform.Position}");
    }
}

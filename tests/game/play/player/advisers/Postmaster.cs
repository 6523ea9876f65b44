using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Does what only the story asks for: the lessons' clicks, the radio, the launch and the dome's switch.</summary>
sealed class Postmaster(Headless game) : Adviser
{
    public static bool IsInLessons =>
        GameManager.StoryManager!.ActiveQuests.Any(quest => quest.Properties.QuestType == QuestType.Tutorial);

    public static LandmarkSpawner? LessonsPlace => IsUnderWay("a_good_view")
        ? World.AllLandmarks.FirstOrDefault(place => place.LandmarkBehaviour is Asset { Name: "OldChurch_StartTile" }) : null;

    public void FollowStory()
    {
        if (IsUnderWay("something_to_drink")
            && Town.Buildables.Find(one => one.Properties == Building("salt_boiler")) is { } boiler)
            LookAt(boiler.SceneObject, ObjectType.Buildable);
        if (LessonsPlace?.LandmarkBehaviour is { } church && church.IsInBoatRadius())
            LookAt(church.Landmark!.SceneObject, ObjectType.Landmark);
        if (IsUnderWay("somebody_waving")) ChangeADuty();
        var radio = GameManager.RadioMessagesManager;
        if (radio.IsReceivingRadioSignals && !Talks.AreGoingOn)
            RadioMessageEvent.DispatchReceived(
                radio.ReturnPendingRadioMessages().MinBy(call => call.Properties.Quest is not null)!);
        if (All<ModuleManager>().Any(rocket => rocket.CanLaunchRocket())) GameEvent.Dispatch(GameEventType.LaunchSpaceship);
        if (All<OzoneShield>().FirstOrDefault(dome => dome.IsInteractable()) is { } ready) ready.Trigger();
    }

    static bool IsUnderWay(string quest) => StoryManager.IsQuestActive(Assets.Get<QuestProperties>(quest));

    void LookAt(SceneObject thing, ObjectType type)
    {
        Selector.Select(thing, type, playSelectionSound: true);
        game.Step();
        Selector.DeselectAll();
    }

    // The bosun sets it right again.
    void ChangeADuty()
    {
        UI.DisplayPanel(PanelID.AssignmentPanel);
        game.Step();
        Town.Agents[^1].TryUpdateAssignmentPriority(AssignmentType.Studying, AssignmentPriority.None);
        UI.ClosePanel(PanelID.AssignmentPanel);
        game.Step();
    }
}

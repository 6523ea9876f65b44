using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Does what only the story asks for: the lessons' clicks, the radio, the launch and the dome's switch.</summary>
sealed class Postmaster(Headless game) : Adviser
{
    public static bool IsInLessons =>
        GameManager.StoryManager!.ActiveQuests.Any(quest => quest.Properties.QuestType == QuestType.Tutorial);

    public void FollowStory()
    {
        if (IsUnderWay("something_to_drink")
            && Town.Buildables.Find(one => one.Properties == Building("salt_boiler")) is { } boiler)
            LookAt(boiler);
        if (IsUnderWay("somebody_waving")) ChangeADuty();
        var radio = GameManager.RadioMessagesManager;
        if (radio.IsReceivingRadioSignals && !Talks.AreGoingOn)
            RadioMessageEvent.DispatchReceived(
                radio.ReturnPendingRadioMessages().MinBy(call => call.Properties.Quest is not null)!);
        if (All<ModuleManager>().Any(rocket => rocket.CanLaunchRocket())) GameEvent.Dispatch(GameEventType.LaunchSpaceship);
        if (All<OzoneShield>().FirstOrDefault(dome => dome.IsInteractable()) is { } ready) ready.Trigger();
    }

    static bool IsUnderWay(string quest) => StoryManager.IsQuestActive(Assets.Get<QuestProperties>(quest));

    void LookAt(Buildable building)
    {
        Selector.Select(building.SceneObject, ObjectType.Buildable, playSelectionSound: true);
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

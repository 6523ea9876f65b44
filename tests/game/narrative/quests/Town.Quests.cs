using WrackleGame;

namespace Wrackle.Tests;

public sealed partial class Town
{
    /// <summary>The lines of the objectives card, without their tags; done ones begin with "x ".</summary>
    public List<string> Card => Scenes.FindFirst<ObjectivesHandler>() is { SceneObject.ActiveSelf: true } card ? Lines(card) : [];

    /// <summary>Given by the first drifter. Its acceptance talk, if it has one, is still to be heard.</summary>
    public Quest Begin(string quest, float delay = 0) =>
        StoryManager.StartQuest(Assets.Get<QuestProperties>(quest), Drifters[0].Descriptor, delay)!;

    /// <summary>How a test finds it again after a load. None when it was never started, or has failed.</summary>
    public static Quest? FindQuest(string id) =>
        StoryManager.TryGetQuest(Assets.Get<QuestProperties>(id), out var quest) ? quest : null;

    /// <summary>Without the chart, but the row of tiles follows as it does when sailing.</summary>
    public void SailEast(float distance)
    {
        Shift(distance);
        World.UpdateTiles(Position.Vector2TopDown());
        RunUntil(() => !World.HasPendingTile);
        World.PruneWorldTiles();
    }

    public static List<string> Lines(Component list) =>
    [
        .. list.GetAllInChildren<QuestObjectiveDisplay>().Select(line =>
            (line.SceneObject.Find("Tick/Mark")!.ActiveSelf ? "x " : "")
            + System.Text.RegularExpressions.Regex.Replace(line.SceneObject.Find("Text")!.Get<Label>()!.Text, "<.*?>", "")),
    ];
}

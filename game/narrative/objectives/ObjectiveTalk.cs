/*
 * Remembers an interrupted talk by its objective's id and its position in PassingTalks, so that
 * Resume can trigger it again.
 */
namespace WrackleGame;

/// <summary>What was being said about an objective when the town was saved.</summary>
[Serializable]
public sealed class ObjectiveTalk
{
    readonly ushort _objectiveId;
    readonly int _position;

    ObjectiveTalk(QuestObjectiveBase objective, int position) =>
        (_objectiveId, _position) = (objective.UniqueID, position);

    public static IEnumerable<ObjectiveTalk> Of(QuestObjectives? objectives) =>
        from objective in objectives?.Objectives.OfType<QuestObjectiveBase>() ?? []
        from passing in objective.PassingTalks.Index()
        where InterruptedTalk.Of(passing.Item) is not null
        select new ObjectiveTalk(objective, passing.Index);

    public void Resume(QuestObjectives objectives)
    {
        // PassingTalks filters by the owning quest, so that must be set before this for the
        // position to match. An unknown id or position does nothing.
        if (objectives.Find(_objectiveId) is QuestObjectiveBase objective)
            objective.PassingTalks.ElementAtOrDefault(_position)?.Trigger(objective, null);
    }
}

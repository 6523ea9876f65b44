namespace WrackleGame;

/// <summary>What was being said about an objective when the town was saved.</summary>
[Serializable]
public sealed class ObjectiveTalk
{
    readonly ushort _objectiveId;
    readonly int _position;
    readonly InterruptedTalk _talk;

    ObjectiveTalk(QuestObjectiveBase objective, int position, InterruptedTalk talk) =>
        (_objectiveId, _position, _talk) = (objective.UniqueID, position, talk);

    public static IEnumerable<ObjectiveTalk> Of(QuestObjectives? objectives) =>
        from objective in objectives?.Objectives.OfType<QuestObjectiveBase>() ?? []
        from passing in objective.PassingTalks.Index()
        let talk = InterruptedTalk.Of(passing.Item)
        where talk is not null
        select new ObjectiveTalk(objective, passing.Index, talk);

    public void Resume(QuestObjectives objectives)
    {
        if (objectives.Find(_objectiveId) is QuestObjectiveBase objective)
            objective.PassingTalks.ElementAtOrDefault(_position)?.Trigger(objective, null, _talk);
    }
}

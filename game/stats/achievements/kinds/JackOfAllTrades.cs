namespace WrackleGame;

/// <summary>Give one drifter so much expertise in each of these attributes.</summary>
public sealed class JackOfAllTrades : AchievementBase
{
    [Authored] DrifterAttributes.AttributeType[] _attributeTypes = [];
    [Authored] int _requirement;

    protected override void Initialize() => Listeners.Add<AttributeEvent>(GameEventType.AgentAttributeLeveled, OnLeveled);

    void OnLeveled(AttributeEvent leveled) => UnlockIf(
        _attributeTypes.Prepend(leveled.AttributeType)
            .All(type => leveled.Agent.Attributes.ReturnExpertise(type) >= _requirement));
}

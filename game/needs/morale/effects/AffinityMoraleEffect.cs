namespace WrackleGame;

/// <summary>Pride in having learnt what one likes.</summary>
public sealed class AffinityMoraleEffect : MoraleEffect
{
    [Authored] float _levelsPerPoint = 4;

    int _points;
    bool _isActive;

    public override bool IsActive() => _isActive;

    public override int ReturnModifier() => _points;

    // The sheet tells of every change: a new background, a point spent, a load.
    protected override void Subscribe() => Listen(_agent.Attributes.AttributesUpdatedEvent, UpdateModifier);

    public override void Restore(BasePersistentData persistentData) => UpdateModifier();

    void UpdateModifier()
    {
        var sheet = _agent.Attributes;
        _points = DrifterAttributes.ReturnAttributeTypes().Sum(
            type =>
                sheet.ReturnAffinityAmount(type) * (int)MathF.Ceiling(sheet.ReturnAttributeExpertise(type) / _levelsPerPoint));
        Switch(ref _isActive, _points != 0);
    }
}

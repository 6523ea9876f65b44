namespace WrackleGame;

/// <summary>A beginner's high hopes, which fade level by level.</summary>
public sealed class DrifterLevelMoraleEffect : MoraleEffect
{
    [Authored] int _drifterLevels = 10;
    [Authored] float _maximumModifier = 50;

    public override bool IsActive() => ReturnModifier() > 0;

    public override int ReturnModifier() =>
        Numbers.RoundToInt(MathF.Max(0, _maximumModifier - _maximumModifier / _drifterLevels * _agent.Attributes.Level));

    protected override void Subscribe() => Listen(_agent.Attributes.LevelIncreasedEvent, UpdatedEvent.Raise);
}

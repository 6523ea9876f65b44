namespace WrackleGame;

public sealed class TownBeautyMoraleEffect : MoraleEffect
{
    [Authored] MoraleEffectModifierThreshold[] _modifierThresholds = [];

    int? _score;
    MoraleEffectModifierThreshold _row;

    // Looked up anew only when the score has changed, which it also does when the drifter joins another community.
    MoraleEffectModifierThreshold Row
    {
        get
        {
            if (_agent.Community is not { } town) return default;
            if (_score == town.BeautyScore) return _row;
            _score = town.BeautyScore;
            return _row = MoraleEffectModifierThreshold.Find(_modifierThresholds, town.BeautyScore);
        }
    }

    public override bool IsActive() => Row.Modifier != 0;

    public override int ReturnModifier() => Row.Modifier;

    public override string ReturnDescription() => Row.Description.Text;
}

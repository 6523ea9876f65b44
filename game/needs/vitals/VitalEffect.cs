namespace WrackleGame;

/// <summary>Scales how much of something a drifter needs in a day, as a fever does its drink.</summary>
public sealed class VitalEffect : Asset, IUIProperties
{
    [Authored] VitalType _vitalType = VitalType.Hunger;
    [Authored] float _effect = 1;
    [Authored] TermRef _label;
    [Authored] Sprite? _icon;

    public VitalType VitalType => _vitalType;
    public TermRef Label => _label;
    public Sprite? Icon => _icon;

    string IUIProperties.Name => _label.Text;
    string IUIProperties.Description => _label.Text;

    public float ApplyEffect(float value) => _effect * value;
}

namespace WrackleGame;

/// <summary>Steps a slider by buttons: the longer the player goes on in one direction, the larger the steps.</summary>
public sealed class SliderInteractions : Component
{
    [Authored] Slider _slider = null!;
    [Authored] Button? _increase, _decrease;
    /// <summary>Steps in one direction before they grow.</summary>
    [Authored] int _progressInteractionThreshold = 10;
    /// <summary>Seconds of rest after which they shrink again by one size.</summary>
    [Authored] float _regressInterval = 1;
    [Authored] float[] _values = [1, 10, 100, 1000];

    int _valueIndex, _interactCount, _direction;
    float _lastChange;

    protected override void OnCreated()
    {
        _increase.OrNull()?.Clicked.Add(Increase);
        _decrease.OrNull()?.Clicked.Add(Decrease);
    }

    public float GetValue() => _valueIndex < _values.Length ? _values[_valueIndex] : 0;

    public void Increase() => Step(1);

    public void Decrease() => Step(-1);

    void Step(int direction)
    {
        if (GetValue() == 0) return;
        if (_direction != direction) _interactCount = 0;
        _direction = direction;
        _lastChange = Clock.UnscaledNow;
        _slider.Value = MathF.Max(0, _slider.Value.AddAndRoundToMultiple(direction * GetValue()));
        if (++_interactCount < _progressInteractionThreshold || _valueIndex >= _values.Length - 1) return;
        _valueIndex++;
        _interactCount = 0;
    }

    protected override void OnLateFrame()
    {
        if (_valueIndex == 0 || Clock.UnscaledNow - _lastChange <= _regressInterval) return;
        _valueIndex--;
        _lastChange = Clock.UnscaledNow;
    }
}

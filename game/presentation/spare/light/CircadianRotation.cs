namespace WrackleGame;

/// <summary>Turns and raises its object through the day, as a sun or a sundial's hand. The curves run over one day.</summary>
public sealed class CircadianRotation : SceneBehaviour
{
    /// <summary>By this share of a day the elevation is ahead of the angles.</summary>
    [Authored] float _timeOffset = 0.1f;
    [Authored] Curve? _xAngleRotation, _yAngleRotation, _zAngleRotation;
    [Authored] float _lowestElevation = -10, _highestElevation = 30;
    /// <summary>Without one the height stays.</summary>
    [Authored] Curve? _elevationCurve;

    protected override void OnFrame()
    {
        if (GameManager.TimeManager?.CurrentDay is not { NormalizedDayProgress: var progress }) return;
        Transform.Rotation = Angles.FromEuler(At(_xAngleRotation), At(_yAngleRotation), At(_zAngleRotation));
        if (_elevationCurve is null) return;
        var elevation = Numbers.Lerp(_lowestElevation, _highestElevation, _elevationCurve.Evaluate(progress + _timeOffset));
        Transform.LocalPosition = Transform.LocalPosition with { Y = elevation };

        float At(Curve? curve) => curve?.Evaluate(progress) ?? 0;
    }
}

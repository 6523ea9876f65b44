namespace WrackleGame;

/// <summary>One shot of the ending: its light, and a camera that drifts towards a pose for as long as the player stays.</summary>
public sealed class EndingPicture : Component
{
    [Authored(Default = "day_and_night")] SkyCycle _sky = null!;
    [Authored] TermRef _caption;
    [Authored] Camera _camera = null!;
    [Authored] Vector3 _from, _lookingAt, _to, _thenLookingAt;
    /// <summary>Seconds in which the camera covers two thirds of its way.</summary>
    [Authored] float _pace = 10;
    /// <summary>0 is night, 0.5 dusk and 1 noon.</summary>
    [Authored, Limit(0, 1)] float _dayNightBlend = 1;
    /// <summary>Azimuth and elevation of the sun or moon.</summary>
    [Authored] Vector2 _sun;

    float _age;

    public TermRef Caption => _caption;

    protected override void OnEnabled()
    {
        _camera.OwnLight = _sky.LightAt(_dayNightBlend) with { SunDirection = LightPreset.Towards(_sun.X, _sun.Y) };
        _age = 0;
        PlaceCamera();
    }

    protected override void OnFrame()
    {
        _age += Clock.UnscaledDelta;
        PlaceCamera();
    }

    void PlaceCamera()
    {
        var progress = 1 - MathF.Exp(-_age / _pace);
        var eye = Vector3.Lerp(_from, _to, progress);
        _camera.Transform.SetLocalPose(eye, Angles.LookRotation(Vector3.Lerp(_lookingAt, _thenLookingAt, progress) - eye));
    }
}

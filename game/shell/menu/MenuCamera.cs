namespace WrackleGame;

/// <summary>Sways as somebody does who looks at the sea from a boat.</summary>
public sealed class MenuCamera : Component
{
    [Authored] float _reach = 0.5f;
    [Authored] float _period = 17;

    Vector3 _place;

    protected override void OnStarted() => _place = Transform.Position;

    protected override void OnFrame()
    {
        var turn = Clock.UnscaledNow / _period * MathF.Tau;
        Transform.Position = _place + Transform.Right * (MathF.Sin(turn) * _reach)
            + Vector3.UnitY * (MathF.Sin(turn * 1.7f) * _reach * 0.3f);
    }
}

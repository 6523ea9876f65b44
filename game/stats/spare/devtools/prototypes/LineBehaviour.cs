namespace WrackleGame;

/// <summary>A white line between two objects, flattened onto the plane z = 0: magenta at its start, cyan at its end.</summary>
public sealed class LineBehaviour : Component
{
    const float EndRadius = 0.05f;

    [Authored] Transform _from = null!, _to = null!;
    [Authored] DebugShapes _shapes = null!;

    protected override void OnLateFrame()
    {
        var (from, to) = (_from.Position with { Z = 0 }, _to.Position with { Z = 0 });
        _shapes.Clear();
        _shapes.Line(Color.White, from, to);
        _shapes.Sphere(new(1, 0, 1), from, EndRadius);
        _shapes.Sphere(new(0, 1, 1), to, EndRadius);
    }
}

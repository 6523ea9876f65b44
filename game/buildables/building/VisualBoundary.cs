namespace WrackleGame;

/// <summary>The frame on the water that shows how much room a building takes, while the player places or moves one.</summary>
public class VisualBoundary : Component
{
    static readonly PerScene<HashSet<VisualBoundary>> All = new(() => []);
    static readonly PerScene<bool> Visible = new(() => false);

    [Authored] float _offsetY = 0.25f;

    protected override void OnCreated()
    {
        All.Value.Add(this);
        LieFlat();
        DisplayObject(Visible.Value);
    }

    protected override void OnLateFrame() => LieFlat();

    protected override void OnDestroyed() => All.Value.Remove(this);

    /// <summary>Shows or hides the frames of all buildings.</summary>
    public static void Display(bool visible)
    {
        if (Visible.Value == visible) return;
        Visible.Value = visible;
        foreach (var boundary in All.Value) boundary.DisplayObject(visible);
    }

    public void DisplayObject(bool visible) => SceneObject.SetActive(visible);

    /// <summary>Half the width and half the depth.</summary>
    public virtual void SetSize(float width, float height) { }

    void LieFlat()
    {
        Transform.Position = Transform.Position.SetY(_offsetY);
        Transform.Rotation = Math3d.FlattenQuaternion(Transform.Rotation);
    }
}

/// <summary>A boundary drawn as a line, which stays equally thick at every size.</summary>
public sealed class LineVisualBoundary : VisualBoundary
{
    [Authored] LineRenderer _line = null!;

    public override void SetSize(float width, float height) =>
        _line.SetPoints([new(width, 0, height), new(width, 0, -height), new(-width, 0, -height), new(-width, 0, height)]);
}

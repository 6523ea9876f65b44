namespace WrackleGame;

/// <summary>Stacks its active children upwards.</summary>
public sealed class ChildOffsetter : Component
{
    [Authored] float _offset;
    /// <summary>Of the lowest. Signs keep their size on the screen, and from afar would cover what they stand for.</summary>
    [Authored] float _start;

    public void UpdateChildren()
    {
        var place = 0;
        foreach (var child in Transform.Children)
            if (child.SceneObject.ActiveSelf) child.LocalPosition = new(0, _start + _offset * place++, 0);
    }
}

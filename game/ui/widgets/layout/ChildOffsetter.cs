namespace WrackleGame;

/// <summary>Stacks its active children upwards.</summary>
public sealed class ChildOffsetter : Component
{
    [Authored] float _offset;

    public void UpdateChildren()
    {
        var place = 0;
        foreach (var child in Transform.Children)
            if (child.SceneObject.ActiveSelf) child.LocalPosition = new(0, _offset * place++, 0);
    }
}

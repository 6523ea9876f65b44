namespace Keel;

/// <summary>What scene objects and components share: they are made, copied and destroyed.</summary>
public abstract class Living : IAlive
{
    internal bool Destroyed;

    /// <summary>Set only while a tree is being copied, so that references inside it find their new end.</summary>
    internal Living? CopyInProgress;

    public bool IsAlive => !Destroyed;
}

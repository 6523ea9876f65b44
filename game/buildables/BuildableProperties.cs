namespace WrackleGame;

/// <summary>What a building is: its name and what is placed in the world.</summary>
public sealed class BuildableProperties : PersistentProperties
{
    [Authored] TermRef _name;
    [Authored] TermRef _description;
    [Authored] SceneObject _prefab = null!;

    public override Types Type => Types.BuildableProperties;

    public new TermRef Name => _name;
    public TermRef Description => _description;
    public SceneObject Prefab => _prefab;
}

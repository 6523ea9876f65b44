namespace Keel;

/// <summary>
/// A word that stands for a piece of a tree: <c>button: UI_Quit</c> in content makes a ButtonElement, fills its authored fields
/// and lets it build. It runs while content is being read, on any thread: it may hold assets, but not look into them.
/// </summary>
public abstract class Element
{
    /// <summary>
    /// The class that it stands for, where others derive from it: one of those named beside the word is made instead, as in
    /// <c>button: UI_Quit</c> and <c>MultiButton: {}</c>.
    /// </summary>
    public virtual Type? Control => null;

    /// <summary>Adds components and children. What the template says besides comes after it.</summary>
    public abstract void Build(SceneObject target);
}

/// <summary>Objects in content with this component or element get that kind of transform, and so do their children.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NeedsTransformAttribute(Type type) : Attribute
{
    public Type Type => type;
}

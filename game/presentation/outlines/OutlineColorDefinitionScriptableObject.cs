namespace WrackleGame;

/// <summary>The colours of what is pointed at and of what is selected.</summary>
public sealed class OutlineColorDefinitionScriptableObject : Asset
{
    [Authored] public Color OutlineColor = Color.White;
    [Authored] public Color HighlightColor = new(0.75f, 0.75f, 0.75f);
}

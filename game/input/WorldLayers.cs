namespace WrackleGame;

/// <summary>What a ray of the pointer may hit. The bits are the layers of scene objects.</summary>
[Flags]
public enum WorldLayers
{
    Default = 1 << 0,

    /// <summary>Buildings are placed on it.</summary>
    Water = 1 << 4,

    /// <summary>Colliders of what can be chosen.</summary>
    Selection = 1 << 8,

    /// <summary>Colliders of drifters and birds, who stand inside those of the buildings and must be found first.</summary>
    Creatures = 1 << 9,

    /// <summary>Signs above buildings and drifters, which the story's own cameras leave out.</summary>
    Signs = 1 << 10,

    /// <summary>The figures that pose for portraits.</summary>
    CharacterPortrait = 1 << 12,
    /// <summary>The sea chart, which lies in the same space as the town and has a camera of its own.</summary>
    Map = 1 << 21,
}

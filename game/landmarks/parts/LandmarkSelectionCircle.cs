namespace WrackleGame;

/// <summary>The ring on the water round the selected landmark.</summary>
public sealed class LandmarkSelectionCircle : CircleWaveHighlighter;

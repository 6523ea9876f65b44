namespace WrackleGame;

/// <summary>The weathers of the game.</summary>
public sealed class WeatherSettings : Asset;

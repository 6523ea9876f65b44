namespace WrackleGame;

/// <summary>One kind of weather, such as rain or a gale.</summary>
public sealed class Weather : Asset;

namespace WrackleGame;

/// <summary>The base of the game's own buttons.</summary>
public abstract class CustomButton : Button;

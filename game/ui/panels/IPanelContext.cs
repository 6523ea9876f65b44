namespace WrackleGame;

/// <summary>Anything that a panel can show: a drifter, a building, a day.</summary>
public interface IPanelContext
{
    PanelID PanelID { get; }
}

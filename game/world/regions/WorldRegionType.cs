namespace WrackleGame;

/// <summary>What lies drowned under a region of the sea.</summary>
public enum WorldRegionType
{
    None = 0,
    Forest = 1,
    Rural = 2,
    City = 3,
    PollutedWoods = 4,
    Farmland = 5,
    Shallow = 6,
    Industry = 7,
    Utopia = 8,
    PollutionBelt = 9,
    Any = 255,
}

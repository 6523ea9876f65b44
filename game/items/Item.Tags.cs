namespace WrackleGame;

public sealed partial class Item
{
    /// <summary>What a kind is good for. Saves store the numbers.</summary>
    [Flags]
    public enum Tags : uint
    {
        None = 0,
        Resource = 1,
        Food = 2,
        Drink = 4,
        Construction = 8,
        Fuel = 16,
        Special = 32,
        Ingredient = 64,
        Medicine = 128,
        Seed = 256,
        Tool = 512,
        /// <summary>Always fits, however full a store is.</summary>
        Quest = 1024,
        Upgrade = 2048,
        Book = 4096,
        Energy = 8192,
        Chow = 16384,
        /// <summary>A store keeps it in its liquid partition.</summary>
        Liquid = 1 << 20,
        SalvageMarker = 1 << 29,
        FishMarker = 1 << 30,
    }
}

namespace WrackleGame;

public sealed partial class Producer
{
    /// <summary>A recipe as one producer offers it.</summary>
    public sealed class Recipe(Producer producer, int index, ProductionRecipeProperties properties)
    {
        public Producer Producer => producer;

        public int Index => index;

        public ProductionRecipeProperties Properties => properties;

        /// <summary>How many batches of it are being made.</summary>
        public int InProgress { get; set; }

        public DrifterAttributes.AttributeType Attribute => properties.Attribute;

        public IReadOnlyList<CountedItemProperty> ProducedItems => properties.ProducedItems;

        public IReadOnlyList<CountedItemProperty> Ingredients => properties.GetBalancing().RequiredItems;

        public float ProductionTime => properties.GetBalancing().ProductionTime;

        public float ProductionExperience => properties.GetBalancing().ProductionExperience;

        public float Pollution => properties.GetBalancing().Pollution;

        public bool IsUnlocked() => properties.IsUnlocked();
    }
}

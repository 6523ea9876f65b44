namespace WrackleGame;

/// <summary>Steps around a closed ring of things, such as the corners of a polygon.</summary>
public static class WrappedIndices
{
    extension(Math)
    {
        /// <summary>The index steps further; a sum below zero stays below zero. Without a ring the index isn't wrapped.</summary>
        public static int IncrementIndexWrapped(int index, int maxIndex, int amount) => Remainder(index + amount, maxIndex);

        public static int DecrementIndexWrapped(int index, int maxIndex, int amount) => Math.WrapIndex(index - amount, maxIndex);

        /// <summary>The index within the ring, also from below zero.</summary>
        public static int WrapIndex(int index, int maxIndex)
        {
            var wrapped = Remainder(index, maxIndex);
            return wrapped < 0 ? wrapped + maxIndex : wrapped;
        }
    }

    static int Remainder(int index, int maxIndex) => maxIndex switch
    {
        0 => index,
        -1 => 0,
        _ => index % maxIndex,
    };
}

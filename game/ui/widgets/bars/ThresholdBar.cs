/*
 * Splits its width among pieces in proportion to their sizes. A refill calls Clear, then Add for
 * each part; Add reuses hidden pieces and only marks the layout as stale, so that OnLateFrame
 * places them in one pass, once the total is known.
 */
namespace WrackleGame;

/// <summary>A bar in pieces as wide as their sizes: how much of the whole each part is.</summary>
public abstract class ThresholdBar<T> : UiElement where T : UiElement
{
    [Authored] T _segmentPrefab = null!;

    readonly List<(T Behaviour, float Size)> _segments = [];
    /// <summary>
    /// Pieces from this index on are hidden and wait for the next Add.
    /// </summary>
    int _count;
    float _totalWidth;
    bool _updateSegmentSizes;

    public void Clear()
    {
        _count = 0;
        _totalWidth = 0;
        foreach (var (segment, _) in _segments) segment.SceneObject.SetActive(false);
    }

    /// <summary>The widths follow at the end of the frame.</summary>
    public T Add(float size)
    {
        var segment = _count < _segments.Count ? _segments[_count].Behaviour : _segmentPrefab.Instantiate(Transform);
        // Makes room for the write below, which also gives a reused piece its new size.
        if (_count == _segments.Count) _segments.Add(default);
        _segments[_count++] = (segment, size);
        segment.SceneObject.SetActive(true);
        _totalWidth += size;
        _updateSegmentSizes = true;
        return segment;
    }

    protected override void OnSizeChanged() => _updateSegmentSizes = true;

    protected override void OnLateFrame()
    {
        if (!_updateSegmentSizes) return;
        _updateSegmentSizes = false;
        var start = 0f;
        foreach (var (segment, size) in _segments.Take(_count))
        {
            // Sizes 1 and 3 in a width of 200 give 50 and 150; a total of 0 gives 0 instead of a
            // division by zero.
            var width = _totalWidth > 0 ? size / _totalWidth * RectTransform.Width : 0;
            var rect = segment.RectTransform;
            (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.UnitY);
            rect.SetOffsets(new(start, 0), new(start + width, 0));
            start += width;
        }
    }
}

public sealed class ImageThresholdBar : ThresholdBar<Image>;

namespace Engine;

/// <summary>Keeps foreign colours out of the edges of pictures that lie together in one texture.</summary>
static class PixelEdges
{
    /// <summary>Pixels less opaque than this have too few steps of colour left to tell what colour they are.</summary>
    const byte LeastAlpha = 24;

    /// <summary>
    /// Repeats the outermost pixels of a picture in the padding around it, and gives clear pixels the colour of those
    /// beside them: between a pixel and its clear neighbour the device mixes both colours, not only their opacity.
    /// </summary>
    public static void Seal(Span<Colour32> pixels, int stride, int left, int top, int width, int height, int padding)
    {
        for (var y = top; y < top + height; y++)
        {
            var row = pixels.Slice(y * stride + left - padding, width + 2 * padding);
            row[..padding].Fill(row[padding]);
            row[^padding..].Fill(row[^(padding + 1)]);
        }
        left -= padding;
        width += 2 * padding;
        for (var i = 1; i <= padding; i++)
        {
            pixels.Slice(top * stride + left, width).CopyTo(pixels[((top - i) * stride + left)..]);
            pixels.Slice((top + height - 1) * stride + left, width).CopyTo(pixels[((top + height - 1 + i) * stride + left)..]);
        }
        top -= padding;
        height += 2 * padding;
        Spread(pixels[(top * stride + left)..], stride, width, height);
    }

    /// <summary>There and back again: after both walks every clear pixel has the colour of one nearby.</summary>
    static void Spread(Span<Colour32> pixels, int stride, int width, int height)
    {
        var known = new bool[width * height];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                known[y * width + x] = pixels[y * stride + x].A >= LeastAlpha;
                if (x > 0) Take(pixels, x, y, x - 1, y);
                if (y > 0) Take(pixels, x, y, x, y - 1);
            }
        for (var y = height - 1; y >= 0; y--)
            for (var x = width - 1; x >= 0; x--)
            {
                if (x < width - 1) Take(pixels, x, y, x + 1, y);
                if (y < height - 1) Take(pixels, x, y, x, y + 1);
            }

        void Take(Span<Colour32> pixels, int x, int y, int fromX, int fromY)
        {
            if (known[y * width + x] || !known[fromY * width + fromX]) return;
            ref var pixel = ref pixels[y * stride + x];
            pixel = pixels[fromY * stride + fromX] with { A = pixel.A };
            known[y * width + x] = true;
        }
    }
}

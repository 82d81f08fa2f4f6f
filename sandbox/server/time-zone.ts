/** The operator is in Serbia, on whatever machine he runs. His days and the times in his texts follow from this. */
process.env['TZ'] = 'Europe/Belgrade';
